#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"
#include "ui/mark/FumenAttributeMark.h"

namespace Zentile {

/// The row of every list of charts in the Lab. A tap is reported, and never leaves the row selected.
class EditFumenCard final : public Engine::Component {
public:
    /// The song's title. That of the chart is `FumenTitle`.
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    std::string Artist() const { return _artist->GetText(); }
    void SetArtist(std::string artist) { _artist->SetText(std::move(artist)); }
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    std::string FumenTitle() const { return _fumenTitle->GetText(); }
    void SetFumenTitle(std::string title) { _fumenTitle->SetText(std::move(title)); }
    std::string FumenAuthor() const { return _fumenAuthor->GetText(); }
    void SetFumenAuthor(std::string author) { _fumenAuthor->SetText(std::move(author)); }
    FumenAttribute Attribute() const {
        return _attributeMark ? _attributeMark->Attribute() : FumenAttribute::None;
    }
    void SetAttribute(FumenAttribute attribute) { _attributeMark->SetAttribute(attribute); }
    float Level() const { return _level; }
    void SetLevel(float level);

    /// The chart's downloads, plays and likes. A counter without a value shows "-".
    std::optional<int> DownloadCount() const { return ReadCounter(_downloadNumber); }
    void SetDownloadCount(std::optional<int> count) { WriteCounter(_downloadNumber, count); }
    std::optional<int> PlayCount() const { return ReadCounter(_playNumber); }
    void SetPlayCount(std::optional<int> count) { WriteCounter(_playNumber, count); }
    std::optional<int> LikeCount() const { return ReadCounter(_likeNumber); }
    void SetLikeCount(std::optional<int> count) { WriteCounter(_likeNumber, count); }

    /// The chart's place in a ranking.
    int Index() const { return _index; }
    void SetIndex(int index);
    bool IsVisibleIndex() const { return _indexArea && _indexArea->IsActive(); }
    void SetVisibleIndex(bool visible) { _indexArea->SetActive(visible); }
    /// The line that tells what the chart is ranked by.
    std::string CountText() const { return _countText->GetText(); }
    void SetCountText(std::string text) { _countText->SetText(std::move(text)); }
    bool IsVisibleCount() const { return _rankingCountArea && _rankingCountArea->IsActive(); }
    void SetVisibleCount(bool visible) { _rankingCountArea->SetActive(visible); }

    Engine::Stream<> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Start() override;

    static std::optional<int> ReadCounter(const Engine::Ref<Engine::Text>& label);
    static void WriteCounter(const Engine::Ref<Engine::Text>& label, std::optional<int> count);

    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
    Engine::Ref<Engine::Text> _fumenTitle;
    Engine::Ref<Engine::Text> _fumenAuthor;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<SelectableButton> _button;
    Engine::Ref<Engine::Text> _downloadNumber;
    Engine::Ref<Engine::Text> _playNumber;
    Engine::Ref<Engine::Text> _likeNumber;
    Engine::Ref<FumenAttributeMark> _attributeMark;
    Engine::Ref<Engine::Text> _levelLabel;
    float _level = 0;
    int _index = 0;
    Engine::Ref<Engine::Text> _indexLabel;
    /// The object that `SetVisibleIndex` shows and hides; that of `indexLabel` unless content sets another.
    Engine::Ref<Engine::Object> _indexArea;
    Engine::Ref<Engine::Object> _rankingCountArea;
    Engine::Ref<Engine::Text> _countText;
    Engine::Subject<> _onSelect{*this};
};

}  // namespace Zentile
