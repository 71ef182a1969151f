#include "ui/assets/CachingLoader.h"

#include "modules/main/MainDefines.h"
#include "runtime/core/List.h"
#include "runtime/data/Bytes.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/time/Background.h"
#include "runtime/time/Clock.h"
#include "runtime/time/Timer.h"
#include "ui/utils/ClipUtils.h"

namespace {

constexpr auto LOCAL_INDEX = "static/revisions.json";
constexpr auto REMOTE_INDEX = "static/generated/revisions.json";
/// Backups leave out folders with such a file.
constexpr auto CACHE_MARK = "static/CACHEDIR.TAG";
constexpr auto CACHE_SIGNATURE = "Signature: 8a477f597d28d172789f06886806bc55\n";
constexpr double SAVE_DELAY = 1000; // after the last of a burst of files
constexpr double PAUSES[] { 1000, 2000, 4000, 8000 }; // ms before a file is asked for again

/// Of the process: an in-process reload leaves them as they are.
struct Indexes {
    Ref<Dict> local; // path to revision of the stored files
    Ref<Dict> remote; // the same of the server's
    int revision = 0; // of the backend when that was asked for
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

/// Writes beside the main thread: a slow disk shall hold up no frame.
void writeLater(const QString& file, const QByteArray& bytes, const Callback<>& onWritten = {})
{
    const auto isWritten = std::make_shared<bool>(false);
    const auto write = [file, bytes, isWritten] {
        try {
            writeFile(file, bytes);
            *isWritten = true;
        } catch (const FileError&) {
            // A full disk costs a download each time, nothing else.
        }
    };
    const auto tell = [isWritten, onWritten] {
        if (*isWritten)
            onWritten();
    };
    background::run(write, tell, Lifetime::Process);
}

/// An index that can't be read is an empty one.
Ref<Dict> parseIndex(const QByteArray& json)
{
    try {
        if (const auto index = readJson(json).as<Dict>())
            return index;
    } catch (const Error&) {
    }
    return make<Dict>();
}

/// The usual form has the text's length in front, which goes up to this; a longer text does without.
constexpr qsizetype MAX_LENGTH = 0xFFFF;

Ref<Dict> readLocalIndex()
{
    try {
        const QByteArray bytes = readFile(storedFile(LOCAL_INDEX));
        const bool isBare = bytes.size() > MAX_LENGTH && bytes.startsWith("{\"");
        return parseIndex(isBare ? bytes : readWithLength(bytes).toUtf8());
    } catch (const Error&) {
        return make<Dict>();
    }
}

void saveLocalIndex()
{
    const QString json = writeJson(indexes().local);
    const QByteArray text = json.toUtf8();
    if (!fileExists(storedFile(CACHE_MARK)))
        writeLater(storedFile(CACHE_MARK), CACHE_SIGNATURE);
    writeLater(storedFile(LOCAL_INDEX), text.size() > MAX_LENGTH ? text : withLength(json));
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

/// Calls back once the server's index is there, or isn't to be had. A login may tell a newer revision than
/// the one that it is of.
void withRemoteIndex(const QString& baseUrl, const Callback<>& work)
{
    if (indexes().remote && indexes().revision == MainDefines::REVISION) {
        work();
        return;
    }
    indexes().waiting.push_back(work);
    if (indexes().download)
        return;
    indexes().revision = MainDefines::REVISION;
    indexes().download = make<BinaryLoader>("json", baseUrl, -1, Lifetime::Process);
    indexes().download->load(baseUrl + REMOTE_INDEX + "?rev=" + QString::number(MainDefines::REVISION), {},
        [baseUrl](const QString&, const Value& result) {
            const auto bytes = result.as<Bytes>();
            indexes().remote = parseIndex(bytes ? bytes->data : QByteArray());
            indexes().download = nullptr;
            for (const auto& waiting : std::exchange(indexes().waiting, {}))
                withRemoteIndex(baseUrl, waiting);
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
    if (isFromContentServer()) {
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
    const auto download = std::exchange(m_download, {});
    if (result.isNone() && mayComeYet(download->status())) {
        const double pause = PAUSES[std::min(m_failures++, std::size(PAUSES) - 1)];
        Clock::get().after(pause, { this, &CachingLoader::download });
        return;
    }
    const auto bytes = result.as<Bytes>();
    decode(bytes ? bytes->data : QByteArray());
}

bool CachingLoader::isFromContentServer() const
{
    return !m_baseUrl.isEmpty() && m_url.startsWith(m_baseUrl);
}

/// Without a connection it is a matter of time. What the server fails to send may never come.
bool CachingLoader::mayComeYet(int status) const
{
    constexpr int REFUSED = 400, SERVER_ERROR = 500; // the first status of each kind
    if (!isFromContentServer())
        return false;
    const bool isRefused = status >= REFUSED && status < SERVER_ERROR;
    return status == 0 || (!isRefused && m_failures < std::size(PAUSES));
}

/// Only what could be decoded is worth keeping.
void CachingLoader::keep(const QByteArray& bytes)
{
    if (m_isStored || m_relativePath.isNull())
        return;
    writeLater(storedFile(m_relativePath), bytes,
        [index = indexes().local, path = m_relativePath, revision = remoteRevision(m_relativePath)] {
            index->set(path, revision);
            saveLater();
        });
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
    if (bytes.isEmpty())
        return refuse();
    static const QStringList pictures { VECTOR_CLIP, "png", "jpg", "jpeg", "gif" };
    if (pictures.contains(m_type)) {
        if (isClipFile(bytes) && !isFromContentServer())
            return refuse(); // strangers' drawings could take minutes to paint
        const auto loader = make<Loader>();
        const Ref<CachingLoader> alive(this);
        loader->on(LoadEvent::COMPLETE, [this, alive, bytes, loader = loader.get()] {
            const Ref<Loader> loaded(loader);
            loaded->removeAllListeners();
            stopClipsRecursive(loaded->content());
            keep(bytes);
            end(loaded);
        });
        loader->on(ErrorEvent::IO_ERROR, [this, alive, loader = loader.get()] {
            const Ref<Loader> failed(loader);
            failed->removeAllListeners();
            refuse();
        });
        loader->loadBytes(bytes, m_url, libraryFor(m_parameters));
        return;
    }
    if (m_type != "json" || isJson(bytes))
        keep(bytes);
    else if (m_isStored)
        return dropStored();
    if (m_type == "xml" || m_type == "json")
        end(QString::fromUtf8(bytes));
    else if (m_type == "mp3")
        end(make<Sound>(bytes));
    else
        end(make<Bytes>(bytes));
}

/// What came is of no use.
void CachingLoader::refuse()
{
    if (m_isStored)
        dropStored();
    else
        end({});
}

void CachingLoader::end(const Value& result)
{
    const Answer answer = std::exchange(m_answer, {});
    answer(m_url, result);
}
