#pragma once

#include "runtime/core/Object.h"

#include <array>
#include <cstring>
#include <functional>
#include <tuple>

/// What a callback is bound to: an owner and one of its methods, or a closure.
///
/// A callback doesn't keep its owner alive and does nothing once it is gone, but for owners that live in
/// their functions (see `Object::livesInItsFunctions`). While it runs, the owner stays.
class Binding : public Object {
public:
    using Method = std::array<char, 2 * sizeof(void*)>;

    Binding() = default; // of a closure: the same as itself alone
    /// Of a closure that ends with its owner.
    explicit Binding(const Object* owner)
        : Binding(owner, methodOf(this))
    {
    }
    Binding(const Object* owner, const Method& method)
        : m_identity(&*Ref<const Object>(owner))
        , m_owner(const_cast<Object*>(owner))
        , m_kept(owner->livesInItsFunctions() ? const_cast<Object*>(owner) : nullptr)
        , m_method(method)
    {
    }

    bool sameAs(const Object& other) const override
    {
        const auto* binding = dynamic_cast<const Binding*>(&other);
        return this == &other
            || (m_identity && binding && m_identity == binding->m_identity && m_method == binding->m_method
                && typeid(*this) == typeid(other) && !isGone());
    }
    /// Whether the owner has gone, so that a call does nothing.
    bool isGone() const { return m_identity && !m_owner; }
    bool isBoundTo(const Object* owner) const { return m_identity == owner; }

    template <class M> static Method methodOf(M method)
    {
        static_assert(sizeof(M) <= sizeof(Method));
        Method bytes {};
        std::memcpy(bytes.data(), &method, sizeof(M));
        return bytes;
    }

protected:
    Ref<Object> owner() const { return m_owner.lock(); }

private:
    const Object* m_identity = nullptr;
    Weak<Object> m_owner;
    Ref<Object> m_kept;
    Method m_method {};
};

/// Takes entries out of a list that may be being served: they are marked, so that whoever serves a copy skips
/// them.
template <class Entries, class Predicate> void takeOut(Entries& entries, Predicate isMeant)
{
    std::erase_if(entries, [&](const auto& entry) {
        if (!isMeant(*entry))
            return false;
        entry->removed = true;
        return true;
    });
}

/// A function as a value, with typed arguments. The same owner and method compare equal; a closure equals its
/// copies. The function may take fewer arguments than it is called with.
template <class... A> class Callback {
public:
    Callback() = default;

    template <class Owner, class C, class R, class... P>
    requires std::derived_from<Owner, C> Callback(Owner* owner, R (C::*method)(P...))
        : m_body(make<Bound<C, R (C::*)(P...), P...>>(owner, method))
    {
    }
    template <class Owner, class C, class R, class... P>
    requires std::derived_from<Owner, C> Callback(Owner* owner, R (C::*method)(P...) const)
        : m_body(make<Bound<C, R (C::*)(P...) const, P...>>(owner, method))
    {
    }
    /// A closure that ends with its owner, as a method does.
    template <std::derived_from<Object> Owner, class F>
    requires std::is_class_v<F> Callback(Owner* owner, F closure)
        : m_body(make<Closure<F>>(std::move(closure), owner))
    {
    }
    template <class F>
    requires(!std::same_as<std::remove_cvref_t<F>, Callback>) Callback(F closure)
        : m_body(make<Closure<F>>(std::move(closure)))
    {
    }

    void operator()(A... arguments) const
    {
        if (m_body) {
            const Ref<Body> running = m_body; // it may be dropped by what it calls
            running->call(arguments...);
        }
    }
    explicit operator bool() const { return bool(m_body); }
    bool isGone() const { return !m_body || m_body->isGone(); }
    bool isBoundTo(const Object* owner) const { return m_body && m_body->isBoundTo(owner); }
    bool operator==(const Callback& other) const
    {
        return m_body && other.m_body ? m_body->sameAs(*other.m_body) : !m_body && !other.m_body;
    }

private:
    struct Body : Binding {
        using Binding::Binding;
        virtual void call(A... arguments) const = 0;
    };

    /// Listeners may ask for the subclass of an argument that they know will come.
    template <class P, class Given> static decltype(auto) pass(Given& given)
    {
        if constexpr (std::convertible_to<Given&, P>)
            return static_cast<P>(given);
        else
            return dynamic_cast<P>(given);
    }

    template <class C, class Function, class... P> struct Bound : Body {
        static_assert(sizeof...(P) <= sizeof...(A), "the method takes more arguments than it is called with");

        Bound(C* owner, Function method)
            : Body(owner, Binding::methodOf(method))
            , object(owner)
            , method(method)
        {
        }
        void call(A... arguments) const override
        {
            if (const auto alive = this->owner())
                callMethod(std::tie(arguments...), std::index_sequence_for<P...>());
        }
        template <size_t... I>
        void callMethod([[maybe_unused]] std::tuple<A&...> arguments, std::index_sequence<I...>) const
        {
            (object->*method)(pass<P>(std::get<I>(arguments))...);
        }
        C* object;
        Function method;
    };

    template <class F> struct Closure : Body {
        explicit Closure(F function)
            : function(std::move(function))
        {
        }
        Closure(F function, const Object* owner)
            : Body(owner)
            , function(std::move(function))
        {
        }
        void call(A... arguments) const override
        {
            const auto alive = this->owner();
            if (this->isGone())
                return;
            if constexpr (requires { &F::operator(); })
                callDeclared(&F::operator(), std::tie(arguments...));
            else
                callFitting(std::tie(arguments...), std::index_sequence_for<A...>());
        }
        template <class R, class... P>
        void callDeclared(R (F::*)(P...) const, std::tuple<A&...> arguments) const
        {
            callWith<P...>(arguments, std::index_sequence_for<P...>());
        }
        template <class R, class... P> void callDeclared(R (F::*)(P...), std::tuple<A&...> arguments) const
        {
            callWith<P...>(arguments, std::index_sequence_for<P...>());
        }
        template <class... P, size_t... I>
        void callWith([[maybe_unused]] std::tuple<A&...> arguments, std::index_sequence<I...>) const
        {
            static_assert(
                sizeof...(P) <= sizeof...(A), "the closure takes more arguments than it is called with");
            function(pass<P>(std::get<I>(arguments))...);
        }
        /// A closure with `auto` parameters, or a bound one: with as many of the arguments as it takes.
        template <size_t... I>
        void callFitting([[maybe_unused]] std::tuple<A&...> arguments, std::index_sequence<I...>) const
        {
            if constexpr (std::invocable<F&, std::tuple_element_t<I, std::tuple<A...>>...>)
                function(static_cast<std::tuple_element_t<I, std::tuple<A...>>>(std::get<I>(arguments))...);
            else {
                static_assert(sizeof...(I) > 0, "the closure can't take what it is called with");
                callFitting(arguments, std::make_index_sequence<sizeof...(I) - 1>());
            }
        }
        mutable F function;
    };

    Ref<Body> m_body;
};
