/*
 * Wraps a method or closure of any signature so that it can be stored in a `Value` and called with
 * a list of `Value`s. The constructors hide the signature in a `Bound` or `Closure` body, and the
 * `Handler` only holds a reference to that body. A call goes from `operator()` through `call` to
 * the body, which checks the owner; `callWith` then converts each argument and wraps the result.
 * An empty handler, or one whose owner is gone, returns an empty `Value`.
 */
#pragma once

#include "runtime/core/Callback.h"
#include "runtime/core/Value.h"

#include <span>

/// A function as an untyped value: timer targets, responders, back-key handlers.
///
/// Compares as a `Callback` does. It takes `Value`s and converts them to its parameters: surplus arguments
/// are dropped, missing ones are fresh (nothing, 0, false).
class Handler {
public:
    Handler() = default;
    Handler(std::nullptr_t) { }

    template <class Owner, class C, class R, class... P>
    requires std::derived_from<Owner, C> Handler(Owner* owner, R (C::*method)(P...))
        : m_body(make<Bound<C, R (C::*)(P...), R, P...>>(owner, method))
    {
    }
    template <class Owner, class C, class R, class... P>
    requires std::derived_from<Owner, C> Handler(Owner* owner, R (C::*method)(P...) const)
        : m_body(make<Bound<C, R (C::*)(P...) const, R, P...>>(owner, method))
    {
    }
    /// A closure that ends with its owner, as a method does.
    template <std::derived_from<Object> Owner, class F>
    requires requires { &F::operator(); }
    Handler(Owner* owner, F closure)
        : m_body(make<Closure<F, decltype(&F::operator())>>(std::move(closure), owner))
    {
    }
    /// A closure; its parameters must have plain types (no `auto`).
    template <class F>
    requires requires { &F::operator(); }
    Handler(F closure)
        : m_body(make<Closure<F, decltype(&F::operator())>>(std::move(closure)))
    {
    }
    /// The function that a value holds; empty if it holds none.
    explicit Handler(const Value& value)
        : m_body(value.as<Body>())
    {
    }
    // The body is itself an `Object`, so the value holds the function directly, and the
    // constructor from a `Value` gets the same body back.
    operator Value() const { return m_body; }

    template <class... A> Value operator()(const A&... arguments) const
    {
        const std::array<Value, sizeof...(A)> values { Value(arguments)... };
        return call(values);
    }
    Value call(std::span<const Value> arguments) const
    {
        // A reference of its own, since the function may replace or clear this handler while it
        // runs.
        const Ref<Body> running = m_body;
        return running ? running->call(arguments) : Value();
    }

    /// How many arguments the function takes.
    int arity() const { return m_body ? m_body->arity : 0; }
    explicit operator bool() const { return bool(m_body); }
    bool isGone() const { return !m_body || m_body->isGone(); }
    bool operator==(const Handler& other) const { return Value(*this) == Value(other); }

private:
    struct Body : Binding {
        using Binding::Binding;
        virtual Value call(std::span<const Value> arguments) const = 0;
        QString toString() const override { return "function Function() {}"; }
        int arity = 0;
    };

    /// An object of another class arrives as nothing, which is a mistake of the caller.
    template <class P> static P convert(const Value& given)
    {
        // With a `Ref` parameter, an object of another class converts to an empty reference; that
        // is reported and the call still goes on. An empty value gives an empty reference without
        // a report.
        P argument = given.to<P>();
        if constexpr (detail::IsRef<P>::value)
            if (!argument && given.isObject())
                reportWrongArgument(given, typeid(typename detail::IsRef<P>::Target));
        return argument;
    }
    static void reportWrongArgument(const Value& given, const std::type_info& wanted);

    template <class R, class... P, class F, size_t... I>
    static Value callWith(F&& function, std::span<const Value> given, std::index_sequence<I...>)
    {
        // The indexes count the parameters, not what was given. A function of two parameters
        // called with one value gets an empty `Value` converted for the second; called with three,
        // it never looks at the third.
        const auto argument = [&](size_t i) { return i < given.size() ? given[i] : Value(); };
        // A void call can't be passed to `Value`, so it needs a branch of its own.
        if constexpr (std::is_void_v<R>) {
            function(convert<std::remove_cvref_t<P>>(argument(I))...);
            return {};
        } else
            return Value(function(convert<std::remove_cvref_t<P>>(argument(I))...));
    }

    template <class C, class Function, class R, class... P> struct Bound : Body {
        Bound(C* owner, Function method)
            : Body(owner, Binding::methodOf(method))
            , object(owner)
            , method(method)
        {
            this->arity = sizeof...(P);
        }
        Value call(std::span<const Value> given) const override
        {
            // Holds the owner until the method returns, even if the method drops the last other
            // reference to it. The raw `object` may only be used while this is set.
            const auto alive = this->owner();
            if (!alive)
                return {};
            return callWith<R, P...>(
                [this](auto&&... a) { return (object->*method)(static_cast<decltype(a)&&>(a)...); }, given,
                std::index_sequence_for<P...>());
        }
        C* object;
        Function method;
    };

    // Left undefined: the specialisations below take the parameter types out of the type of
    // `operator()`.
    template <class F, class Signature> struct Closure;
    template <class F, class R, class C, class... P> struct Closure<F, R (C::*)(P...) const> : Body {
        explicit Closure(F function)
            : function(std::move(function))
        {
            this->arity = sizeof...(P);
        }
        Closure(F function, const Object* owner)
            : Body(owner)
            , function(std::move(function))
        {
            this->arity = sizeof...(P);
        }
        Value call(std::span<const Value> given) const override
        {
            // Also empty for a closure that was made without an owner, so `isGone` has to decide
            // whether to call; this only keeps an existing owner alive meanwhile.
            const auto alive = this->owner();
            return this->isGone() ? Value()
                                  : callWith<R, P...>(function, given, std::index_sequence_for<P...>());
        }
        // Mutable because `call` is const while a closure declared `mutable` changes its captures.
        // They keep their state from one call to the next.
        mutable F function;
    };
    // For closures declared `mutable`, whose `operator()` isn't const; all else is the same.
    template <class F, class R, class C, class... P>
    struct Closure<F, R (C::*)(P...)> : Closure<F, R (C::*)(P...) const> {
        using Closure<F, R (C::*)(P...) const>::Closure;
    };

    Ref<Body> m_body;
};
