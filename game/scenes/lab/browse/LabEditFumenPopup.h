#pragma once

#include "core/model/Music.h"
#include "core/model/UserEvaluation.h"
#include "core/scene/ActivityScene.h"
#include "engine/canvas/Image.h"
#include "play/views/SequenceGraphView.h"
#include "scenes/lab/card/EditMyListButtonSelector.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/mark/FumenAttributeMark.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

class FumenData;

/// How the player left a chart's details.
struct LabEditFumenAnswer {
    /// Whether the player asked for the page of the chart's author, who is then `editor`.
    bool next = false;
    UserIdentifier editor;
};

/// One chart in detail. It decides which of its actions are allowed and reports the player's wishes; it
/// carries none of them out, and stays open meanwhile.
class LabEditFumenPopup final
    : public PopupFrame<LabEditFumenAnswer(Record<FumenSpecification>, Record<UserEvaluation>,
                                           std::shared_ptr<const FumenData>, UserIdentifier, ActivityMode)> {
public:
    using Fumen = Record<FumenSpecification>;

    /// Shows the chart; `evaluation` may be missing. `player` may delete their own chart, and always quote
    /// it. `mode` decides which songs can be edited. For a chart that is not valid the popup shows what it
    /// showed last.
    Engine::Task<LabEditFumenAnswer> Open(Fumen fumen, Record<UserEvaluation> evaluation,
                                          std::shared_ptr<const FumenData> sequence, UserIdentifier player,
                                          ActivityMode mode) override;

    bool IsDeletable() const { return _deleteButton && _deleteButton->State(); }
    void SetDeletable(bool deletable);

    Engine::Stream<Fumen> OnRequestAddMylist() const { return _onAddMylist.AsStream(); }
    Engine::Stream<Fumen> OnRequestRemoveMylist() const { return _onRemoveMylist.AsStream(); }
    Engine::Stream<Fumen> OnRequestDelete() const { return _onRequestDelete.AsStream(); }
    /// Emits the chart that the player wants to quote in the editor.
    Engine::Stream<Fumen> OnRequestEnterEdit() const { return _onEnterEdit.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void RequestMyListChange(EditMyListButtonSelector::DisplayState shown);

    bool IsOfficial() const { return EnumExtend::IsOfficial(_fumen->Kind); }
    void ShowChart();
    void ShowSong(const Record<Music>& song);
    void ShowEvaluation(const Record<UserEvaluation>& evaluation);
    void ShowMyListState();
    void ShowQuotePermission(const Record<Music>& song, const UserIdentifier& player, ActivityMode mode);

    Engine::Ref<Engine::Text> _musicTitle;
    Engine::Ref<Engine::Text> _artist;
    Engine::Ref<Engine::Text> _fumenTitle;
    Engine::Ref<Engine::Text> _author;
    Engine::Ref<Engine::Text> _downloadCount;
    Engine::Ref<Engine::Text> _playCount;
    Engine::Ref<Engine::Text> _likeCount;
    Engine::Ref<Engine::Text> _fumenIdText;
    Engine::Ref<Engine::Text> _comment;
    Engine::Ref<Engine::Text> _level;
    Engine::Ref<Engine::Text> _userLevel;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<FumenAttributeMark> _fumenAttribute;
    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<ButtonStateSwitch> _linkButton;
    Engine::Ref<ButtonStateSwitch> _editButton;
    Engine::Ref<ButtonStateSwitch> _deleteButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<EditMyListButtonSelector> _mylistButton;
    Engine::Ref<Engine::Text> _editDeactiveButtonText;
    std::shared_ptr<const SimpleMessage> _notPermitMessage;
    std::shared_ptr<const SimpleMessage> _notReleasedMessage;

    /// The chart shown last; null before the first.
    Fumen _fumen;
    Engine::Subject<Fumen> _onAddMylist{*this};
    Engine::Subject<Fumen> _onRemoveMylist{*this};
    Engine::Subject<Fumen> _onRequestDelete{*this};
    Engine::Subject<Fumen> _onEnterEdit{*this};
};

}  // namespace Zentile
