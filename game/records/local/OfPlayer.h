#pragma once

#include <string>

#include "net/account/AccountFile.h"

namespace Zentile {

/// A value that belongs to the device's player. When the device gets another account, it begins anew.
template <class T>
class OfPlayer {
public:
    T& Get() {
        std::string player = Net::AccountFile::PlayerIdentifier();
        if (player != _player) {
            _player = std::move(player);
            _value = {};
        }
        return _value;
    }

private:
    std::string _player;
    T _value;
};

}  // namespace Zentile
