#pragma once

#include <QString>

#include <httplib.h>

#include <thread>

/// A web server on a free port of the loopback interface, for as long as it lives. Its handlers run on
/// threads of their own.
template <class Server> class OnLoopback : public Server {
public:
    template <class... Arguments>
    explicit OnLoopback(Arguments&&... arguments)
        : Server(std::forward<Arguments>(arguments)...)
        , m_port(this->bind_to_any_port("127.0.0.1"))
        , m_thread([this] { this->listen_after_bind(); })
    {
        this->set_keep_alive_max_count(1); // an open connection would delay the end
    }
    ~OnLoopback() override
    {
        while (!this->is_running()) // else it would miss the call
            std::this_thread::yield();
        this->stop();
        m_thread.join();
    }

    QString address(const QString& path) const
    {
        return QString("http://127.0.0.1:%1/%2").arg(m_port).arg(path);
    }

private:
    const int m_port;
    std::thread m_thread;
};

using WebServer = OnLoopback<httplib::Server>;
