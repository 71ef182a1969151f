#pragma once

#include "runtime/core/Error.h"

#include <concepts>
#include <cstdint>
#include <type_traits>
#include <typeinfo>
#include <utility>

class Class;

/// The base of everything that is shared: counted, on one thread, without atomics.
///
/// Shared objects are made with `make<T>(...)`. A reference to `this` may be handed out anywhere, also in a
/// constructor. Objects on the stack or inside others can be referred to as well, as long as they live.
class Object {
public:
    Object() = default;
    Object(const Object&) { }
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    /// The run-time description of the object's class.
    const Class& type() const;

    /// The text that stands for the object where it is written into a text.
    virtual QString toString() const;
    /// Whether both stand for the same thing. Only functions and dates are the same without being one object.
    virtual bool sameAs(const Object& other) const { return this == &other; }
    /// Whether functions of this object that others hold keep it alive. Only for objects without any other
    /// home.
    virtual bool livesInItsFunctions() const { return false; }

    void retain() const { ++m_count; }
    void release() const
    {
        if (--m_count == 0)
            destroy();
    }

    /// Tells weak references whether the object is still there.
    struct Lifeline {
        const Object* object;
        uint32_t holders;
    };
    Lifeline* lifeline() const;

private:
    void destroy() const;

    mutable uint32_t m_count = 1; // held by whoever makes it
    mutable Lifeline* m_lifeline = nullptr;
};

[[noreturn]] void throwMissing(const std::type_info& type);

/// A counted reference. Using an empty one throws `MissingObject`.
///
/// It counts the owner, which is the object itself or the whole that it is a part of: a reference to an
/// interface or to a member keeps the whole object alive.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    Ref(T* object)
        : Ref(ownerOf(object), object)
    {
    }
    Ref(const Object* owner, T* part)
        : m_object(part)
        , m_owner(owner)
    {
        if (m_owner)
            m_owner->retain();
    }
    Ref(const Ref& other)
        : Ref(other.m_owner, other.m_object)
    {
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : Ref(other.owner(), other.get())
    {
    }
    Ref(Ref&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr))
        , m_owner(std::exchange(other.m_owner, nullptr))
    {
    }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_object, other.m_object);
        std::swap(m_owner, other.m_owner);
        return *this;
    }
    ~Ref()
    {
        if (m_owner)
            m_owner->release();
    }

    /// Takes over the count that the object was made with.
    static Ref adopt(T* made)
    {
        Ref ref;
        ref.m_object = made;
        ref.m_owner = made;
        return ref;
    }

    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_object) [[unlikely]]
            throwMissing(typeid(T));
        return *m_object;
    }
    T* get() const { return m_object; }
    const Object* owner() const { return m_owner; }
    explicit operator bool() const { return m_object != nullptr; }

    /// The same object as a `U`; empty if it is none.
    template <class U> Ref<U> as() const { return Ref<U>(m_owner, dynamic_cast<U*>(m_object)); }

    template <class U> bool operator==(const Ref<U>& other) const
    {
        if constexpr (std::same_as<std::remove_const_t<T>, std::remove_const_t<U>>)
            return m_object == other.get();
        else
            return dynamic_cast<const void*>(m_object) == dynamic_cast<const void*>(other.get());
    }
    bool operator==(std::nullptr_t) const { return !m_object; }
    bool operator==(const T* other) const { return m_object == other; }

private:
    static const Object* ownerOf(T* object)
    {
        if constexpr (std::derived_from<T, Object>)
            return object;
        else
            return dynamic_cast<const Object*>(object);
    }

    T* m_object = nullptr;
    const Object* m_owner = nullptr;
};

class Description;
template <class T> void introduceClass(); // defined in Class.h, which every described class includes

template <class T, class... Arguments> Ref<T> make(Arguments&&... arguments)
{
    if constexpr (requires(Description & d) { T::describe(d); })
        introduceClass<T>();
    return Ref<T>::adopt(new T(std::forward<Arguments>(arguments)...));
}

/// A reference that doesn't keep its object alive. Empty once the object is gone; using it then throws
/// `MissingObject`.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) { }
    Weak(T* object)
        : Weak(Ref<T>(object))
    {
    }
    template <class U>
    requires std::convertible_to<U*, T*> Weak(const Ref<U>& ref)
        : m_object(ref.get())
        , m_line(ref.owner() ? ref.owner()->lifeline() : nullptr)
    {
        hold();
    }
    Weak(const Weak& other)
        : m_object(other.m_object)
        , m_line(other.m_line)
    {
        hold();
    }
    Weak& operator=(Weak other) noexcept
    {
        std::swap(m_object, other.m_object);
        std::swap(m_line, other.m_line);
        return *this;
    }
    ~Weak()
    {
        if (m_line && --m_line->holders == 0)
            delete m_line;
    }

    Ref<T> lock() const { return m_line && m_line->object ? Ref<T>(m_line->object, m_object) : Ref<T>(); }
    Ref<T> operator->() const { return lock(); }
    explicit operator bool() const { return m_line && m_line->object; }
    bool operator==(const Weak& other) const { return lock() == other.lock(); }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    void hold()
    {
        if (m_line)
            ++m_line->holders;
    }

    T* m_object = nullptr;
    Object::Lifeline* m_line = nullptr;
};
