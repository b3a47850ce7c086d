#pragma once

#include <string>
#include <vector>

#include "core/model/Record.h"

namespace Zentile {

/// The categories of the store. `All` is the filter that lets every pack through.
enum class MusicPackGenre { All = 0, Pops, Anime, Game, Classic, Vocaloid, Toho, Original };

/// Which premium currency may pay for a pack.
enum class MusicPackBuyZBlockType { None = 0, ZBlockPaid = 1, ZBlockFree = 2, ZBlockAll = 3 };

/// Songs and charts that the store sells together.
struct MusicPack {
    int Identifier = 0;
    std::string Name;  ///< The name that the store's search matches.
    std::string DispName;
    std::vector<int> Musics;
    std::vector<std::string> Fumens;
    std::vector<MusicPackGenre> Categories;
    bool IsNew = false;
    std::string Comment;
    std::string ShortComment;
    std::string SmallJacketPath;
    std::string JacketPath;
    int OrderRank = 0;
    std::string ArtistLinker;  ///< The address of the artist's page.
    std::string ArtistLinkerLabel;
    std::string Copyright;
    MusicPackBuyZBlockType BuyZBlockType{};
    std::vector<int> Recommends;  ///< The ids of other packs that are recommended with this one.
    int Price = 0;                ///< The pack's price, in the premium currency.
    bool JacketDisable = false;

    static Record<MusicPack> Default() { return DefaultRecord<MusicPack>(); }
};

}  // namespace Zentile
