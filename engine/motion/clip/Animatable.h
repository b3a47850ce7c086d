/*
 * Connects clips with the properties of components by name. A `PropertyOffer` looks for one wanted
 * name while a component offers all it has; the match leaves behind a getter, a setter and a check
 * of the value's kind, and other names are only noted. The typed accessors are wrapped so that
 * they all exchange an `AnimatedValue`. `Fits` has to accept a value before the setter gets it,
 * because `Unwrap` relies on the kind being right.
 */
#pragma once

#include <cmath>
#include <functional>
#include <string>

#include "engine/motion/clip/AnimatedValue.h"

namespace Engine {

/// Handed to `Animatable::Offer`. Properties are numbers, vectors, colours, flags or pointers to assets.
class PropertyOffer {
public:
    /// A member that clips write directly.
    template <class T>
    void Field(std::string_view name, T& field) {
        // Both functions hold a reference to the member, so they may be used only while its owner
        // lives.
        Accessors(name, [&field] { return field; }, [&field](T value) { field = std::move(value); });
    }

    /// A property whose change must do more than store the value.
    template <class Getter, class Setter>
    void Accessors(std::string_view name, Getter get, Setter set) {
        using T = std::decay_t<std::invoke_result_t<Getter&>>;
        // A name offered twice is not an error: the later offer replaces the earlier one.
        if (name != _wanted) return Note(name);
        _get = [get] { return Wrap(get()); };
        _set = [set](const AnimatedValue& value) { set(Unwrap<T>(value)); };
        _fits = Fits<T>;
    }

    template <class Owner, class Getter, class Setter>
    void Methods(std::string_view name, Owner& owner, Getter get, Setter set) {
        // `std::invoke` lets the getter and setter be member functions or callables that take the
        // owner first. The owner is held by reference and must outlive both.
        Accessors(
            name, [&owner, get] { return std::invoke(get, owner); },
            [&owner, set](auto value) { std::invoke(set, owner, std::move(value)); });
    }

private:
    friend class Property;

    template <class T>
    static constexpr bool kIsAsset = std::is_convertible_v<T, std::shared_ptr<Asset>>;
    // A bool is integral to the language but has its own kind among the animated values, so it is
    // left out.
    template <class T>
    static constexpr bool kIsWhole = std::is_integral_v<T> && !std::is_same_v<T, bool>;

    explicit PropertyOffer(std::string_view wanted) : _wanted(wanted) {}

    void Note(std::string_view name) { _others.append(_others.empty() ? "" : ", ").append(name); }

    template <class T>
    static AnimatedValue Wrap(T value) {
        // `AnimatedValue` has no kind for whole numbers; they travel as floats.
        if constexpr (kIsWhole<T>) {
            return static_cast<float>(value);
        } else {
            return value;
        }
    }

    template <class T>
    static T Unwrap(const AnimatedValue& value) {
        // The cast is unchecked and counts on `Fits` having tested the asset's class.
        if constexpr (kIsAsset<T>) {
            return std::static_pointer_cast<typename T::element_type>(
                std::get<std::shared_ptr<Asset>>(value));
        } else if constexpr (kIsWhole<T>) {
            // Rounds to the nearest whole number, halves away from zero: 2.4 gives 2, 2.5 gives 3
            // and -2.5 gives -3.
            return static_cast<T>(std::lround(std::get<float>(value)));
        } else if constexpr (std::is_same_v<T, Vector2>) {
            // A single number stands for both parts, so 0.5 becomes (0.5, 0.5).
            const float* both = std::get_if<float>(&value);
            return both ? Vector2{*both, *both} : std::get<Vector2>(value);
        } else {
            return std::get<T>(value);
        }
    }

    template <class T>
    static bool Fits(const AnimatedValue& value) {
        if constexpr (kIsAsset<T>) {
            const auto* asset = std::get_if<std::shared_ptr<Asset>>(&value);
            // A null asset fits every asset property, which lets a clip clear it.
            return asset && (!*asset || dynamic_cast<typename T::element_type*>(asset->get()));
        } else {
            // Compares the kind with that of a wrapped default value, so `T` must be default
            // constructible.
            return value.index() == Wrap(T{}).index() ||
                   (std::is_same_v<T, Vector2> && std::holds_alternative<float>(value));
        }
    }

    std::string_view _wanted;
    std::string _others;
    std::function<AnimatedValue()> _get;
    std::function<void(const AnimatedValue&)> _set;
    // Stays null, like the two functions above, until the wanted name is offered.
    bool (*_fits)(const AnimatedValue&) = nullptr;
};

/// A component with properties of its own for clips to drive, as `ClassName.property`:
///
///     void Offer(PropertyOffer& offer) override { offer.Field("play", _play); }
class Animatable {
public:
    virtual void Offer(PropertyOffer& offer) = 0;

protected:
    // Protected and not virtual: a component cannot be deleted through this interface.
    ~Animatable() = default;
};

}  // namespace Engine
