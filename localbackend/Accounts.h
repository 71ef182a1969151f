#pragma once

#include "World.h"

#include <chrono>
#include <filesystem>
#include <optional>

namespace localbackend {

/// The file that keeps all accounts over restarts. One backend at a time has it.
class Accounts {
public:
    /// Nothing is kept without a file. Throws if the game runs already.
    explicit Accounts(std::filesystem::path file);
    ~Accounts();
    Accounts(const Accounts&) = delete;
    Accounts& operator=(const Accounts&) = delete;

    /// None if there is no such file yet. Throws if it can't be read.
    std::optional<World> read() const;
    /// Who can't write there plays on all the same.
    void save(const World&);
    /// For what nobody would miss after a crash: does so at most once a minute, since it takes a while.
    void saveSometimes(const World&);
    /// The file that couldn't be written the last time; empty if all is well.
    std::string unwritable() const { return m_isLost ? m_file.string() : ""; }

private:
    const std::filesystem::path m_file;
    int m_lock = -1;
    std::string m_saved; ///< all but the time of the latest answer
    std::chrono::steady_clock::time_point m_savedAt;
    bool m_isLost = false;
};

} // namespace localbackend
