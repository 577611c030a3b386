#pragma once
// How the view calls back: the logic offers a callback under a name, and a binder calls it when the player
// acts. Most callbacks do not care who calls, and leave the sender out:
//
//   button.setLeftClick([this] { buy(); });
//   button.setLeftClick({this, &Shop::buy});
//   button.setLeftClick(buyClicked);  // a VoEvent<>, which then fires
//   button.setHover([this](bool isOver) { ... });
//   button.setCallback<Rect>("rectCallback", [this](const Sender& sender, Rect rect) {
//       _box = sender.as<RectTransform>();
//   });
#include "reactive/event.h"
#include "runtime/component.h"
#include "runtime/names.h"
#include "ui/element/property.h"

namespace Tavik {

// Who calls: a component as a rule, and for lists that ask for another page, its size.
struct Sender {
    Sender() = default;
    Sender(SceneComponent& component) : component(component) {}
    explicit Sender(int number) : number(number) {}

    // Empty where it is something else.
    template <class T> Ref<T> as() const { return dynamic_cast<T*>(component.orNull()); }

    Ref<SceneComponent> component;
    int number = 0;
};

template <class... A> class ElementCallback : public Callback<Sender, A...> {
    using Base = Callback<Sender, A...>;
    template <class F> static constexpr bool TAKES_SENDER =
        std::is_invocable_v<F&, const Sender&, const A&...>;

public:
    ElementCallback() = default;
    ElementCallback(std::nullptr_t) {}
    ElementCallback(VoEvent<>& event) : Base(event.operator Base()) {}

    template <class F>
    requires(!std::is_same_v<F, ElementCallback> && (TAKES_SENDER<F> || std::is_invocable_v<F&, const A&...>))
        ElementCallback(F function)
        : Base(adapt(std::move(function))) {}

    template <class T, class C, class R, class... P> ElementCallback(T* object, R (C::*function)(P...))
        : ElementCallback([object, function](const P&... values) { (object->*function)(values...); }) {}

private:
    template <class F> static Base adapt(F function) {
        if constexpr (std::is_base_of_v<Listener, F>)
            if (!function) return {};
        if constexpr (TAKES_SENDER<F>)
            return Base(std::move(function));
        else
            return [function = std::move(function)](const Sender&, const A&... values) mutable {
                function(values...);
            };
    }
};

// A callback as an entry of a map.
template <class... A> class UICommand final : public IUIProperty {
public:
    static Ptr<IUIProperty> create(ElementCallback<A...> callback) {
        return share(new UICommand(std::move(callback)));
    }
    // The callback of an entry; empty where there is no entry, or one for other values.
    static ElementCallback<A...> of(const IUIProperty* entry) {
        bool fits = entry && entry->isCommand() && entry->type() == typeid(ElementCallback<A...>);
        return fits ? static_cast<const UICommand*>(entry)->callback : nullptr;
    }

    ElementCallback<A...> callback;
    void clear() override { callback = nullptr; }

private:
    explicit UICommand(ElementCallback<A...> callback)
        : IUIProperty(typeid(ElementCallback<A...>), true), callback(std::move(callback)) {}
};

extern template class UICommand<>;

}
