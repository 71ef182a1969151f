/*
 * Describes the device and its operating system for the requests. The free functions ask the one
 * IInfo that info() has chosen, so callers needn't know the platform. The iOS class parses its
 * values out of a text in its constructor, the Android class is handed them, and the Windows class
 * has fixed ones.
 */
#pragma once

#include <QString>

/// What each request says of the device; worked out once for the process.
class IInfo {
public:
    // Virtual because info() holds the chosen object through a pointer to IInfo.
    virtual ~IInfo() = default;
    virtual QString major() const = 0; // of the operating system's version
    virtual QString minor() const = 0; // the whole version
    virtual QString platform() const = 0;
    virtual QString device() const = 0;
};

namespace HeaderInfoUtil {

const IInfo& info();
inline QString major() { return info().major(); }
inline QString minor() { return info().minor(); }
inline QString platform() { return info().platform(); }
inline QString device() { return info().device(); }

} // namespace HeaderInfoUtil

class WindowsInfos : public IInfo {
public:
    QString major() const override { return "1"; }
    QString minor() const override { return "1.0.0"; }
    QString platform() const override { return "Windows"; }
    QString device() const override { return "Desktop"; }
};

/// Reads a description such as "iphone os 10.3.1 iphone7,2".
class IosInfos : public IInfo {
public:
    explicit IosInfos(const QString& system);
    QString major() const override { return m_version.section('.', 0, 0); }
    QString minor() const override { return m_version.section('.', 0, 2); }
    QString platform() const override { return "iOS"; }
    QString device() const override { return m_device; }

private:
    // Stays "0" if the description holds no version with a dot in it.
    QString m_version = "0";
    QString m_device = "";
};

class AndroidInfos : public IInfo {
public:
    AndroidInfos(const QString& version, const QString& model)
        : m_version(version)
        , m_model(model)
    {
    }
    // An empty version gives "0" here, while minor() stays empty.
    QString major() const override { return m_version.isEmpty() ? "0" : m_version.section('.', 0, 0); }
    QString minor() const override { return m_version; }
    QString platform() const override { return "Android"; }
    QString device() const override { return m_model; }

private:
    const QString m_version;
    const QString m_model;
};
