#pragma once

#include "World.h"

#include <filesystem>
#include <optional>
#include <vector>

namespace localbackend {

/// Folders served as one: the first that has a file wins.
class Content {
public:
    explicit Content(std::vector<std::filesystem::path> folders)
        : m_folders(std::move(folders))
    {
    }

    /// A file's bytes. Nothing outside the folders can be read, whatever the path says.
    std::optional<std::string> read(const std::string& path) const;

    /// The revision of each file by its path: the second in which it last changed, so that a changed file is
    /// always newer than the copy that a client keeps.
    Json revisions() const;
    std::int64_t newestRevision() const;

private:
    const std::vector<std::filesystem::path> m_folders;
};

std::string mimeType(const std::string& path);

} // namespace localbackend
