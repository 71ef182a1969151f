#include "ui/assets/CachingLoader.h"

#include "modules/main/MainDefines.h"
#include "runtime/core/List.h"
#include "runtime/data/Bytes.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Timer.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr auto LOCAL_INDEX = "static/revisions.json";
constexpr auto REMOTE_INDEX = "static/generated/revisions.json";
constexpr double SAVE_DELAY = 1000; // after the last of a burst of files

/// Of the process: an in-process reload leaves them as they are.
struct Indexes {
    Ref<Dict> local; // path to revision of the stored files
    Ref<Dict> remote; // the same of the server's
    Ref<BinaryLoader> download;
    std::vector<Callback<>> waiting; // loads that need the remote index
    Ref<Timer> saving;
};

Indexes& indexes()
{
    static auto& indexes = *new Indexes;
    return indexes;
}

QString storedFile(const QString& relativePath) { return pathInside(Folder::Storage, relativePath); }

Ref<Dict> parseIndex(const QString& json)
{
    try {
        if (const auto index = readJson(json).as<Dict>())
            return index;
    } catch (const Error&) {
        // An index that can't be read is an empty one.
    }
    return make<Dict>();
}

Ref<Dict> readLocalIndex()
{
    try {
        const QByteArray bytes = readFile(storedFile(LOCAL_INDEX));
        return parseIndex(bytes.startsWith('{') ? QString::fromUtf8(bytes) : readWithLength(bytes));
    } catch (const Error&) {
        return make<Dict>();
    }
}

void saveLocalIndex()
{
    const QString json = writeJson(indexes().local);
    // The usual form has the length in front; a longer text does without.
    const QByteArray text = json.toUtf8();
    try {
        writeFile(storedFile(LOCAL_INDEX), text.size() > 0xFFFF ? text : withLength(json));
    } catch (const FileError&) {
        // The files are then fetched once more by the next start.
    }
}

void saveLater()
{
    auto& timer = indexes().saving;
    if (!timer) {
        timer = make<Timer>(SAVE_DELAY, 1, Lifetime::Process);
        timer->tickSignal.add([] { saveLocalIndex(); });
    }
    timer->reset();
    timer->start();
}

double remoteRevision(const QString& relativePath)
{
    const double revision = plainNumber(indexes().remote->get(relativePath));
    return revision > 0 ? revision : MainDefines::REVISION;
}

double localRevision(const QString& relativePath)
{
    const double revision = plainNumber(indexes().local->get(relativePath));
    return revision > 0 ? revision : 0;
}

/// Calls back once the server's index is there, or isn't to be had.
void withRemoteIndex(const QString& baseUrl, const Callback<>& work)
{
    if (indexes().remote) {
        work();
        return;
    }
    indexes().waiting.push_back(work);
    if (indexes().download)
        return;
    indexes().download = make<BinaryLoader>("json", baseUrl, -1, Lifetime::Process);
    indexes().download->load(baseUrl + REMOTE_INDEX + "?rev=" + QString::number(MainDefines::REVISION), {},
        [](const QString&, const Value& result) {
            const auto bytes = result.as<Bytes>();
            indexes().remote = bytes ? parseIndex(QString::fromUtf8(bytes->data)) : make<Dict>();
            indexes().download = nullptr;
            for (const auto& waiting : std::exchange(indexes().waiting, {}))
                waiting();
        });
}

} // namespace

CachingLoader::CachingLoader(const QString& type, const QString& baseUrl)
    : m_type(type)
    , m_baseUrl(baseUrl)
{
}

void CachingLoader::forgetIndexes()
{
    indexes().local = nullptr;
    indexes().remote = nullptr;
}

void CachingLoader::load(const QString& url, const std::vector<Value>& parameters, const Answer& answer)
{
    m_url = url;
    m_parameters = parameters;
    m_answer = answer;
    if (!indexes().local)
        indexes().local = readLocalIndex();
    withRemoteIndex(m_baseUrl, Callback<>(this, &CachingLoader::fetch));
}

void CachingLoader::fetch()
{
    if (!m_baseUrl.isEmpty() && m_url.startsWith(m_baseUrl)) {
        try {
            const QString relativePath = m_url.mid(m_baseUrl.size());
            const bool exists
                = fileExists(storedFile(relativePath)); // an error for a path that would leave the folder
            m_relativePath = relativePath;
            if (exists && localRevision(relativePath) >= remoteRevision(relativePath)) {
                readStored();
                return;
            }
        } catch (const Error&) {
            m_relativePath = QString();
        }
    }
    download();
}

void CachingLoader::readStored()
{
    m_isStored = true;
    readFileLater(storedFile(m_relativePath), Callback<const QByteArray&>(this, &CachingLoader::decode),
        Callback<const FileError&>(this, &CachingLoader::dropStored));
}

void CachingLoader::download()
{
    m_isStored = false;
    m_download = make<BinaryLoader>(m_type, m_baseUrl, MainDefines::REVISION);
    m_download->load(m_url, m_parameters, Answer(this, &CachingLoader::downloaded));
}

void CachingLoader::downloaded(const QString&, const Value& result)
{
    m_download = nullptr;
    const auto bytes = result.as<Bytes>();
    if (bytes && !bytes->data.isEmpty())
        decode(bytes->data);
    else
        end({});
}

/// Only what could be decoded is worth keeping.
void CachingLoader::keep(const QByteArray& bytes)
{
    if (m_isStored || m_relativePath.isNull())
        return;
    try {
        writeFile(storedFile(m_relativePath), bytes);
        indexes().local->set(m_relativePath, remoteRevision(m_relativePath));
        saveLater();
    } catch (const Error&) {
        // A full disk costs a download each time, nothing else.
    }
}

/// A stored copy that can't be read is fetched once more.
void CachingLoader::dropStored()
{
    try {
        removeFile(storedFile(m_relativePath));
    } catch (const Error&) {
        // It is overwritten then.
    }
    indexes().local->remove(m_relativePath);
    download();
}

void CachingLoader::decode(const QByteArray& bytes)
{
    const auto broken = [this] {
        if (m_isStored)
            dropStored();
        else
            end({});
    };
    if (bytes.isEmpty()) {
        broken();
        return;
    }
    static const QStringList pictures { VECTOR_CLIP, "png", "jpg", "jpeg", "gif" };
    if (pictures.contains(m_type)) {
        const auto loader = make<Loader>();
        const Ref<CachingLoader> alive(this);
        loader->on(LoadEvent::COMPLETE, [this, alive, bytes, loader = loader.get()] {
            const Ref<Loader> loaded(loader);
            loaded->removeAllListeners();
            stopClipsRecursive(loaded->content());
            keep(bytes);
            end(loaded);
        });
        loader->on(ErrorEvent::IO_ERROR, [alive, broken, loader = loader.get()] {
            const Ref<Loader> failed(loader);
            failed->removeAllListeners();
            broken();
        });
        loader->loadBytes(bytes, m_url);
        return;
    }
    keep(bytes);
    if (m_type == "xml" || m_type == "json")
        end(QString::fromUtf8(bytes));
    else if (m_type == "mp3")
        end(make<Sound>(bytes));
    else
        end(make<Bytes>(bytes));
}

void CachingLoader::end(const Value& result)
{
    const Answer answer = std::exchange(m_answer, {});
    answer(m_url, result);
}
