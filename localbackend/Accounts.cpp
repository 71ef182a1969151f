#include "Accounts.h"

#include "Text.h"

#include <fcntl.h>
#include <fstream>
#include <iostream>
#include <sys/file.h>
#include <unistd.h>

using namespace localbackend;

namespace {

/// Whether the text is on the disk; errno says why not.
bool isWritten(const std::string& file, const std::string& text)
{
    const int target = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (target < 0)
        return false;
    size_t written = 0;
    while (written < text.size()) {
        const ssize_t count = write(target, text.data() + written, text.size() - written);
        if (count <= 0)
            break;
        written += count;
    }
    const bool isOnDisk = written == text.size() && fdatasync(target) == 0;
    const int reason = errno;
    close(target);
    errno = reason;
    return isOnDisk;
}

/// Writes the file whole or not at all. The text is on the disk before it gets the file's name: else some
/// file systems leave an empty file when the power fails.
void replaceFile(const std::filesystem::path& file, const std::string& text)
{
    const std::string fresh = file.string() + ".new";
    if (!isWritten(fresh, text)) {
        const std::system_error error(errno, std::generic_category(), "writing " + fresh);
        unlink(fresh.c_str()); // others may need the rest of the disk
        throw error;
    }
    std::filesystem::rename(fresh, file);
}

} // namespace

Accounts::Accounts(std::filesystem::path file)
    : m_file(std::move(file))
{
    if (m_file.empty())
        return;
    std::error_code ignored; // saving tells what is wrong there
    std::filesystem::create_directories(m_file.parent_path(), ignored);
    // The accounts themselves are replaced each time. The lock ends with the program, however that ends.
    m_lock = open((m_file.string() + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_lock >= 0 && flock(m_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(m_lock);
        throw std::runtime_error("The game runs already, with the accounts in " + m_file.string());
    }
}

Accounts::~Accounts()
{
    if (m_lock >= 0)
        close(m_lock);
}

std::optional<World> Accounts::read() const
{
    if (m_file.empty() || !std::filesystem::exists(m_file))
        return {};
    try {
        return Json::parse(std::ifstream(m_file)).get<World>();
    } catch (const Json::exception& error) {
        throw std::runtime_error("The accounts in " + m_file.string()
            + " can't be read. Move the file away to begin anew. " + error.what());
    }
}

void Accounts::save(const World& world)
{
    if (m_file.empty())
        return;
    m_savedAt = std::chrono::steady_clock::now();
    const std::string text = toText(world);
    const size_t time = text.rfind(','); // each answer changes it; alone it is no reason to write
    if (text.compare(0, time, m_saved) == 0)
        return;
    try {
        replaceFile(m_file, text);
        m_saved.assign(text, 0, time);
        m_isLost = false;
    } catch (const std::exception& error) {
        if (!std::exchange(m_isLost, true))
            std::clog << "The accounts can't be saved, and end with this program: " << error.what()
                      << std::endl;
    }
}

void Accounts::saveSometimes(const World& world)
{
    if (std::chrono::steady_clock::now() - m_savedAt >= std::chrono::minutes(1))
        save(world);
}
