/*
 * Reads files from several folders laid over each other and tells when they last changed. Both the
 * reading and the list of revisions go through the folders in order, so an earlier one hides the
 * same path in a later one. Nothing is cached: a changed file shows at the next call.
 */
#include "Content.h"

#include <fstream>
#include <sys/stat.h>

namespace fs = std::filesystem;

using namespace localbackend;

namespace {

std::int64_t changedAt(const fs::path& file)
{
    struct stat status { };
    return stat(file.c_str(), &status) == 0 ? std::int64_t(status.st_mtime) : 0;
}

// Compares whole path components, so "/data/web2" isn't within "/data/web". Both paths must be
// canonical, since ".." and links aren't resolved here.
bool isWithin(const fs::path& file, const fs::path& folder)
{
    const auto [end, _] = std::mismatch(folder.begin(), folder.end(), file.begin(), file.end());
    return end == folder.end();
}

} // namespace

std::optional<std::string> Content::read(const std::string& path) const
{
    for (const fs::path& folder : m_folders) {
        std::error_code missing;
        // Without relative_path() a leading slash would make operator/ drop the folder. A missing
        // file or folder just sets the error code, and the next folder gets its turn.
        const fs::path file = fs::canonical(folder / fs::path(path).relative_path(), missing);
        if (missing || !isWithin(file, fs::canonical(folder)) || !fs::is_regular_file(file))
            continue;
        std::ifstream stream(file, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    }
    return std::nullopt;
}

Json Content::revisions() const
{
    std::map<std::string, std::int64_t> revisions;
    std::error_code missing;
    for (const fs::path& folder : m_folders)
        for (const auto& entry : fs::recursive_directory_iterator(folder, missing))
            if (entry.is_regular_file())
                revisions.try_emplace(
                    entry.path().lexically_relative(folder).generic_string(), changedAt(entry));
    return revisions;
}

std::int64_t Content::newestRevision() const
{
    // Without any files the answer is 1.
    std::int64_t newest = 1;
    for (const Json& revision : revisions())
        newest = std::max(newest, revision.get<std::int64_t>());
    return newest;
}

std::string localbackend::mimeType(const std::string& path)
{
    // With a character set, so that the server doesn't compress: on one machine that only costs time.
    static const std::map<std::string, std::string> types {
        { ".json", "application/json; charset=utf-8" },
        { ".xml", "application/xml; charset=utf-8" },
        { ".svg", "image/svg+xml; charset=utf-8" },
        { ".html", "text/html; charset=utf-8" },
        { ".css", "text/css; charset=utf-8" },
        { ".png", "image/png" },
        { ".jpg", "image/jpeg" },
        { ".jpeg", "image/jpeg" },
        { ".gif", "image/gif" },
        { ".mp3", "audio/mpeg" },
    };
    const auto found = types.find(fs::path(path).extension());
    return found == types.end() ? "application/octet-stream" : found->second;
}
