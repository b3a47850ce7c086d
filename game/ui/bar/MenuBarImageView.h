#pragma once

#include <vector>

#include "core/scene/ActivityScene.h"
#include "engine/canvas/Image.h"

namespace Zentile {

/// Lights the menu bar's tab of the present scene, once, at the start. A scene without a tab lights none.
class MenuBarImageView final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    struct Highlight {
        std::string_view field;
        std::vector<ActivityScene> scenes;
        Engine::Ref<Engine::Image> image = nullptr;
    };

    void Start() override;

    std::vector<Highlight> _highlights{
        {"homeOn", {ActivityScene::Home}},
        {"musicSelectOn", {ActivityScene::MusicSelect, ActivityScene::AlbumMusicSelect}},
        {"gachaOn", {ActivityScene::Jukebox}},
        {"shopOn", {ActivityScene::Purchase}},
        {"musicPlayerOn", {ActivityScene::MusicPlayer}},
        {"labOn", {ActivityScene::Lab}},
        {"settingOn", {ActivityScene::Setting}},
        {"menuOn", {ActivityScene::Menu}},
        {"plusHomeOn", {ActivityScene::HomePlus}},
        {"plusSelectOn", {ActivityScene::MusicSelect}},
        {"plusShopOn", {ActivityScene::Store}},
        {"plusLabOn", {ActivityScene::Lab}},
    };
};

}  // namespace Zentile
