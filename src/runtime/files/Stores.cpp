#include "runtime/files/Stores.h"

#include "runtime/app/Errors.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Clock.h"

#include <QDateTime>
#include <QDebug>
#include <QFile>
#include <QGuiApplication>

#include <qt6keychain/keychain.h>

namespace {

constexpr auto SERVICE = "Velmora";
constexpr auto ENTRY = "secrets";
constexpr double PATIENCE = 10'000; // ms; the system may ask for the keychain's password

QString filePath() { return pathInside(Folder::User, "Velmora/secrets"); }

/// What can't be read may still hold who plays on this device: it is kept beside the new file.
void setAside(const QString& path)
{
    QFile::rename(path, path + QDateTime::currentDateTime().toString("'.damaged-'yyyyMMdd-hhmmss"));
}

/// Without a desktop nobody can unlock a keychain, and asking for it may block.
bool hasDesktop()
{
    if (QGuiApplication::platformName() == "offscreen")
        return false;
#ifdef Q_OS_LINUX
    return qEnvironmentVariableIsSet("DBUS_SESSION_BUS_ADDRESS");
#else
    return true;
#endif
}

} // namespace

SecretStore& SecretStore::shared()
{
    static auto& store = *new SecretStore;
    return store;
}

void SecretStore::open(const Callback<>& ready)
{
    readFile();
    if (!hasDesktop()) {
        ready();
        return;
    }
    const auto goOn = [ready, isReady = std::make_shared<bool>(false)] {
        if (!std::exchange(*isReady, true))
            ready();
    };
    auto* job = new QKeychain::ReadPasswordJob(SERVICE); // deletes itself
    job->setKey(ENTRY);
    QObject::connect(job, &QKeychain::Job::finished, job, [this, job, goOn] {
        guarded("reading the keychain", [&] {
            m_hasKeychain = job->error() == QKeychain::NoError || job->error() == QKeychain::EntryNotFound;
            if (!job->binaryData().isEmpty())
                add(job->binaryData());
            if (m_hasKeychain && fileExists(filePath()))
                write(); // from a time without the keychain
        });
        guarded("starting", goOn);
    });
    job->start();
    Clock::get().after(PATIENCE, goOn, Lifetime::Process);
}

void SecretStore::readFile()
{
    if (std::exchange(m_isFileRead, true) || !fileExists(filePath()))
        return;
    guarded("reading the stored secrets", [&] {
        try {
            add(::readFile(filePath()));
        } catch (const Error&) {
            setAside(filePath());
            throw;
        }
    });
}

/// What is known already is newer.
void SecretStore::add(const QByteArray& json)
{
    const auto secrets = readJson(json).as<Dict>();
    if (!secrets)
        throw FormatError("the stored secrets aren't a record");
    for (const auto& [key, secret] : *secrets)
        m_secrets.try_emplace(
            key, secret.isNone() ? QByteArray() : QByteArray::fromBase64(secret.toString().toLatin1()));
}

QByteArray SecretStore::toJson() const
{
    const auto secrets = make<Dict>();
    for (const auto& [key, bytes] : m_secrets)
        secrets->set(key, bytes.isNull() ? Value() : Value(QString::fromLatin1(bytes.toBase64())));
    return writeJson(secrets).toUtf8();
}

QByteArray SecretStore::get(const QString& key)
{
    readFile();
    const auto found = m_secrets.find(key);
    return found == m_secrets.end() ? QByteArray() : found->second;
}

void SecretStore::set(const QString& key, const QByteArray& bytes)
{
    readFile();
    m_secrets[key] = bytes;
    write();
}

void SecretStore::write()
{
    if (!m_hasKeychain) {
        writeFile(filePath(), toJson(), Access::Private);
        return;
    }
    auto* job = new QKeychain::WritePasswordJob(SERVICE); // deletes itself
    job->setKey(ENTRY);
    job->setBinaryData(toJson());
    QObject::connect(job, &QKeychain::Job::finished, job, [this, job] {
        guarded("keeping secrets", [&] {
            if (job->error() == QKeychain::NoError)
                removeFile(filePath());
            else
                writeFile(filePath(), toJson(), Access::Private);
        });
    });
    job->start();
}

ObjectStore::ObjectStore(const QString& name)
    : m_key("store/" + name)
{
    try {
        if (const QByteArray stored = SecretStore::shared().get(m_key); !stored.isNull())
            m_fields = readJson(stored).as<Dict>();
    } catch (const FormatError&) {
        // A damaged store is an empty one.
    }
    if (!m_fields)
        m_fields = make<Dict>();
}

void ObjectStore::flush() { SecretStore::shared().set(m_key, writeJson(m_fields).toUtf8()); }
