#include "runtime/clip/DrawingStore.h"

#include "runtime/files/Files.h"
#include "runtime/time/Background.h"

#include <QCryptographicHash>
#include <QDir>

#undef signals // a name of GLib's
#include <librsvg/rsvg.h>

#include <mutex>

namespace {

constexpr qint64 ROOM = 200 << 20; // bytes for all entries

QString folder;

/// What an entry's file begins with. The pixels follow as they are, so that they can be used where they lie.
struct Header {
    double x, y, width, height; // of the box
    int32_t columns, rows, bytesPerLine, format; // of the picture
    uint64_t checksum; // of all else, since anybody can change the file
};

uint64_t checksum(Header header, const uchar* pixels, qint64 size)
{
    constexpr qint64 WORD = sizeof(uint64_t), SECTOR = 512; // disks lose no less than that
    uint64_t sum = uint64_t(size);
    const auto add = [&sum](const void* from) {
        uint64_t word;
        std::memcpy(&word, from, sizeof word);
        sum = (sum ^ word) * 0x9E3779B97F4A7C15 + 1;
    };
    header.checksum = 0;
    for (qint64 at = 0; at < qint64(sizeof header); at += WORD)
        add(reinterpret_cast<const char*>(&header) + at);
    for (qint64 at = 0; at + WORD <= size; at += SECTOR)
        add(pixels + at);
    return sum;
}

/// Nothing for a damaged file, too.
std::optional<DrawingStore::Entry> read(const QString& path)
{
    auto file = std::make_unique<QFile>(path);
    Header header;
    if (!file->open(QFile::ReadOnly | QFile::Unbuffered)
        || file->read(reinterpret_cast<char*>(&header), sizeof header) != sizeof header)
        return {};
    const uchar* bytes = file->map(0, file->size());
    if (!bytes || header.checksum != checksum(header, bytes + sizeof header, file->size() - sizeof header))
        return {};
    DrawingStore::Entry entry { { header.x, header.y, header.width, header.height }, {} };
    if (header.rows == 0)
        return entry;
    file->close(); // what is mapped stays
    entry.picture = QImage(
        bytes + sizeof header, header.columns, header.rows, header.bytesPerLine,
        QImage::Format(header.format), [](void* file) { delete static_cast<QFile*>(file); }, file.release());
    return entry;
}

void write(const QString& path, const DrawingStore::Entry& entry)
{
    const auto& [box, picture] = entry;
    Header header { box.x(), box.y(), box.width(), box.height(), picture.width(), picture.height(),
        int32_t(picture.bytesPerLine()), picture.format(), 0 };
    header.checksum = checksum(header, picture.constBits(), picture.sizeInBytes());
    QByteArray bytes(reinterpret_cast<const char*>(&header), sizeof header);
    bytes.append(reinterpret_cast<const char*>(picture.constBits()), picture.sizeInBytes());
    try {
        writeFile(path, bytes);
    } catch (const FileError&) {
        // A full disk costs a painting each time, nothing else.
    }
}

/// The oldest entries go when there are too many.
void makeRoom(const QDir& entries)
{
    qint64 size = 0;
    for (const QFileInfo& file : entries.entryInfoList(QDir::Files, QDir::Time))
        if ((size += file.size()) > ROOM)
            QFile::remove(file.filePath());
}

} // namespace

void DrawingStore::setFolder(const QString& path) { folder = path; }

DrawingStore::Entry DrawingStore::get(const QString& source, const std::function<Entry()>& make)
{
    if (folder.isNull() || source.contains("<image")) // whose file may change
        return make();
    const QByteArray origin = LIBRSVG_VERSION + source.toUtf8();
    const QString path = folder + '/' + QCryptographicHash::hash(origin, QCryptographicHash::Sha1).toHex();
    if (const auto known = read(path))
        return *known;
    const Entry made = make();
    const auto keep = [path, made] {
        static std::once_flag isChecked;
        std::call_once(isChecked, makeRoom, QFileInfo(path).dir());
        write(path, made);
    };
    background::run(keep, {}, Lifetime::Process);
    return made;
}
