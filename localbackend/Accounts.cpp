#include "Accounts.h"

#include "Text.h"

#include <fcntl.h>
#include <fstream>
#include <iostream>
#include <sys/file.h>
#include <unistd.h>

using namespace localbackend;

namespace {

/// Writes the file whole or not at all.
void replaceFile(const std::filesystem::path& file, const std::string& text)
{
    const std::filesystem::path fresh = file.string() + ".new";
    std::ofstream stream(fresh, std::ios::binary);
    if (stream)
        std::filesystem::permissions(
            fresh, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    if (!(stream << text && (stream.close(), stream)))
        throw std::system_error(errno, std::generic_category(), "writing " + fresh.string());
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
        throw std::runtime_error("The accounts in " + m_file.string() + " can't be read: " + error.what());
    }
}

void Accounts::save(const World& world)
{
    if (m_file.empty())
        return;
    m_savedAt = std::chrono::steady_clock::now();
    const std::string text = toText(world);
    if (text == m_saved)
        return;
    try {
        replaceFile(m_file, text);
        m_saved = text;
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
