#pragma once

#include "engine/canvas/Graphic.h"

namespace Zentile {

/// The marks in this file each tell one fact by switching one object on or off. Their templates are in
/// "Ui/Marks".

/// Tells of a full combo by its `icon`, which may be missing.
class FullComboMark final : public Engine::Component {
public:
    bool IsFullCombo() const { return _icon && _icon->GetObject().IsActive(); }
    void SetFullCombo(bool fullCombo);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Graphic> _icon;
};

/// Tells that a chart uses hold markers, by its `target`: unless that is set, the graphic beside it, if any.
class HoldMarkerIcon final : public Engine::Component {
public:
    bool HasHoldMarker() const { return _target && _target->GetObject().IsActive(); }
    void SetHasHoldMarker(bool hasHoldMarker);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Graphic> _target;
};

/// The separator between two items of a lineup. No scene places it yet.
class BreakMark final : public Engine::Component {
public:
    bool IsVisible() const { return _mark && _mark->GetObject().IsActive(); }
    void SetVisible(bool visible);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Graphic> _mark;
};

/// The base of the marks whose `icon` is a whole object.
class IconMark : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

protected:
    bool IsShown() const { return _icon && _icon->IsActive(); }
    void SetShown(bool shown) { _icon->SetActive(shown); }

private:
    Engine::Ref<Engine::Object> _icon;
};

/// The lock over a song or album.
class LockMark final : public IconMark {
public:
    bool IsLocked() const { return IsShown(); }
    void SetLocked(bool locked) { SetShown(locked); }
};

/// The lock on a festival's song.
class FestivalMark final : public IconMark {
public:
    bool IsLocked() const { return IsShown(); }
    void SetLocked(bool locked) { SetShown(locked); }
};

/// The badge on something new. It shows while it is "locked". No scene places it yet.
class NewMark final : public IconMark {
public:
    bool IsLocked() const { return IsShown(); }
    void SetLocked(bool locked) { SetShown(locked); }
};

/// Tells that a chart has long notes.
class LongNotesMark final : public IconMark {
public:
    bool IsValid() const { return IsShown(); }
    void SetValid(bool valid) { SetShown(valid); }
};

}  // namespace Zentile
