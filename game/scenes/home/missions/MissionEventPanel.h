#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The header above the missions of one event: its banner, its period and the time that is left.
class MissionEventPanel final : public Engine::Component {
public:
    std::string Period() const { return _period->GetText(); }
    void SetPeriod(std::string period) { _period->SetText(std::move(period)); }
    std::string Remain() const { return _remain->GetText(); }
    void SetRemain(std::string remain) { _remain->SetText(std::move(remain)); }

    int BannerId() const { return _bannerId; }
    /// Shows the picture of that id, or else the default one.
    void SetBannerId(int id);

    void Describe(Engine::Fields& fields) override;

private:
    struct BannerImage {
        int bannerId = 0;
        std::shared_ptr<Engine::Sprite> image;

        void Describe(Engine::Fields& fields);
    };

    std::shared_ptr<Engine::Sprite> _defaultBanner;
    std::vector<BannerImage> _bannerImages;
    int _bannerId = 0;
    Engine::Ref<Engine::Image> _banner;
    Engine::Ref<Engine::Text> _period;
    Engine::Ref<Engine::Text> _remain;
};

}  // namespace Zentile
