#include "app/testing/shaker/Veteran.h"

#include "matching/testing/HubPartner.h"
#include "server/rules/Inventory.h"

namespace Zentile::Shaker {

void MakeVeteran(Testing::SceneRig& rig) {
    for (const char* name : {"あおい", "かえで", "すばる"})
        Testing::HubPartner(rig.service, name).RequestFriendship(rig.PlayerId());

    rig.ChangePlayer([](Server::Player& player) {
        constexpr int kLastItem = 12;
        player.tutorial = {{600, 255, ""}};
        player.level = 12;
        for (int item = 1; item <= kLastItem; ++item) player.items[item] = 5;
        player.items[Server::Inventory::kPaidBlock] = 9000;
        player.items[Server::Inventory::kFreeCoin] = 9000;
    });
}

}  // namespace Zentile::Shaker
