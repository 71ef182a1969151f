#pragma once

#include <QString>

#include <exception>

/// The base of all errors that the program throws. Keeps the call stack of its making for reports.
class Error : public std::exception {
public:
    explicit Error(const QString& message, int id = 0);

    const QString& message() const { return m_message; }
    int id() const { return m_id; }
    virtual QString name() const { return "Error"; }
    /// One line a call, newest first; function names where the program has them.
    QString stackTrace() const;

    const char* what() const noexcept override { return m_utf8.constData(); }

private:
    static constexpr int MAX_DEPTH = 32;

    QString m_message;
    QByteArray m_utf8;
    int m_id;
    void* m_stack[MAX_DEPTH];
    int m_depth;
};

/// A function was called with something that it can't work with.
class ArgumentError : public Error {
public:
    using Error::Error;
    QString name() const override { return "ArgumentError"; }
};

/// A text or file from outside isn't what it should be. The message names the place in it.
class FormatError : public Error {
public:
    using Error::Error;
    QString name() const override { return "FormatError"; }
};

/// An empty reference was used as if it held an object.
class MissingObject : public Error {
public:
    using Error::Error;
    QString name() const override { return "MissingObject"; }
};

/// A readable form of a C++ type's name.
QString readableName(const std::type_info& type);
