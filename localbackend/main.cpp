#include "LocalBackend.h"

#include <csignal>
#include <cstdlib>
#include <iostream>

/// velmora-backend [--port N] [--world NAME] [--state FILE] [--content FOLDER]... [--greet yes]
///     [--control yes]
/// The secret that signs device logins comes from the environment: VELMORA_APP_SECRET.
int main(int argc, char** argv)
try {
    LocalBackend::Settings settings;
    int port = 0;
    for (int i = 1; i < argc; i += 2) {
        const std::string option = argv[i];
        if (i + 1 == argc)
            throw std::runtime_error("The option " + option + " needs a value");
        const std::string value = argv[i + 1];
        if (option == "--port")
            port = std::stoi(value);
        else if (option == "--world")
            settings.world = value;
        else if (option == "--state")
            settings.state = value;
        else if (option == "--content")
            settings.content.push_back(value);
        else if (option == "--greet")
            settings.greets = value == "yes";
        else if (option == "--control")
            settings.isControlled = value == "yes";
        else
            throw std::runtime_error("There is no option " + option);
    }
    const char* secret = std::getenv("VELMORA_APP_SECRET");
    if (!secret || !*secret)
        throw std::runtime_error("VELMORA_APP_SECRET isn't set: no device could sign in");
    settings.secret = secret;

    // Blocked before any thread starts, so that only the wait below gets them.
    sigset_t ends;
    sigemptyset(&ends);
    for (const int end : { SIGINT, SIGTERM, SIGHUP })
        sigaddset(&ends, end);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    LocalBackend backend(settings);
    backend.start(port);
    std::cout << backend.baseUrl() << std::endl;
    int signal = 0;
    sigwait(&ends, &signal);
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::cerr << "velmora-backend: " << error.what() << std::endl;
    return EXIT_FAILURE;
}
