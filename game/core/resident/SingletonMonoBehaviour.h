#pragma once

#include "core/util/Debug.h"
#include "engine/base/TypeName.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"

namespace Zentile {

/// Base of the resident components, with T the deriving class: the first of its kind survives every scene
/// change, and a later copy destroys its own object.
template <class T>
class SingletonMonoBehaviour : public Engine::Component {
public:
    /// The resident instance, which is found and never created. A call through the reference logs an error
    /// when there never was one; where that may be so, ask `IsAlive` first.
    static Engine::Ref<T> Instance() {
        if (IsAlive() || Engine::Services::State<Slot>().hasWoken) return Registered();
        return Engine::Ref<T>(Engine::Absence{"the resident " + Engine::TypeName(typeid(T))});
    }

    static bool IsAlive() {
        if (!Registered()) Registered() = Engine::Scenes::FindActive<T>();
        return static_cast<bool>(Registered());
    }

protected:
    void Wake() override {
        Debug::Log("Check Instance " + Engine::TypeName(typeid(T)));
        CheckInstance();
    }

    /// Makes this the resident instance, for a class that overrides `Wake`. False when this is a copy, which
    /// has now been destroyed.
    bool CheckInstance() {
        if (Registered() && Registered().Get() != this) {
            GetObject().Destroy();
            return false;
        }
        Registered() = static_cast<T*>(this);
        Engine::Services::State<Slot>().hasWoken = true;
        GetObject().MakeResident();
        // What the rest of this callback starts must outlive the scene that carried the object.
        Engine::Home::Switch(TaskHome());
        return true;
    }

private:
    struct Slot {
        Engine::Ref<T> instance;
        bool hasWoken = false;
    };

    static Engine::Ref<T>& Registered() { return Engine::Services::State<Slot>().instance; }
};

}  // namespace Zentile
