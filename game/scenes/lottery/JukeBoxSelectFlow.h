#pragma once

#include "scenes/lottery/albums/GachaPopup.h"
#include "scenes/lottery/albums/JukeBoxAlbumList.h"
#include "scenes/lottery/albums/JukeBoxInformationPopup.h"
#include "scenes/lottery/draw/AlertPopup.h"
#include "scenes/lottery/draw/ConfirmConvertPopup.h"
#include "scenes/lottery/draw/LotteryFlow.h"
#include "ui/bar/MenuBar.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/popup/message/SimplePopup.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The scene `Jukebox`, where the player chooses an album of the lottery, listens to its songs and draws. A
/// `JukeboxCommand` may name a chart, song or album, whose album is then open from the start.
class JukeBoxSelectFlow final : public LotteryFlow {
public:
    struct JukeboxTestResult {
        int Music = 0;
        PlayDifficulty Difficulty{};

        void Describe(Engine::Fields& fields);
    };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    /// The exchange may lie over the scene. The preview of the open album rests meanwhile.
    void Enabled() override;
    void Disabled() override { _previewPlayer->Stop(); }
    std::string FailureText(Net::StatusCode, std::string) const override {
        return TextOf(_failedGachaResultMessage);
    }
    Engine::Task<> ShowRefreshFailure() override {
        return _errorMessagePopup->Open(TextOf(_failedGetRecordMessage));
    }

    void WireAlbums();
    void WireButtons();
    Engine::Task<> Enter();
    void SetUp();

    void OpenAlbum(const Record<GachaSpecification>& album, Lottery::AlbumProgress progress);
    void ShowBackButton(bool shown);
    Engine::Task<> Draw(Order order);
    Request::JukeboxGetCommand TestResult(const Order& order) const;
    Engine::Task<> ShowTerms();
    TransitionCommand SelectionCommand() const;

    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<JukeBoxAlbumList> _albumList;
    Engine::Ref<GachaPopup> _panel;
    /// The list inside `panel`.
    Engine::Ref<JukeBoxMusicList> _musicList;
    Engine::Ref<SimplePopup> _policyPopup;
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<AnimationSequenceController> _jukeboxTutorial;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<Engine::Button> _termsButton;
    Engine::Ref<Engine::Button> _moveMusicSelectButton;
    Engine::Ref<Engine::Button> _movePurcahseButton;

    /// Content may name these, but the flow does not drive them.
    Engine::Ref<ConfirmConvertPopup> _convertPopup;
    Engine::Ref<AlertPopup> _alertPopup;
    Engine::Ref<JukeBoxInformationPopup> _informationPopup;
    Engine::Ref<MenuBar> _menuBar;
    bool _showDebug = false;

    /// When both flags are set, a confirmed draw spends nothing and shows `testTargetInfo` as its result.
    bool _isDebug = true;
    bool _dispTest = false;
    std::vector<JukeboxTestResult> _testTargetInfo{{220000542, PlayDifficulty::Basic}};

    /// The album that was opened last.
    Record<GachaSpecification> _currentSpecifiction;
};

}  // namespace Zentile
