/*
 * Loads message catalogues through both kinds of source, from a folder of the built content and
 * from a local backend, and waits for the event that ends each load.
 */
#include "gettext/services/CatalogueSources.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "support/Waiting.h"

#include "localbackend/LocalBackend.h"
#include <gtest/gtest.h>

namespace {

constexpr auto GERMAN = "./de/frontend.mo";

/// "complete", or the error's text.
QString load(const Ref<CatalogueSource>& source, const QString& path)
{
    QString end;
    source->on(LoadEvent::COMPLETE, [&] { end = "complete"; });
    source->on(ErrorEvent::IO_ERROR, [&](ErrorEvent& error) { end = error.text; });
    source->load(path, "frontend", "de_DE");
    EXPECT_EQ(end, ""); // never before the load has returned
    waitUntil([&] { return !end.isEmpty(); });
    // Both listeners write to a variable of this call. The source is loaded again later, and a
    // listener left on it would then write to one that is gone.
    source->removeAllListeners();
    return end;
}

} // namespace

TEST(CatalogueSources, theProgramsOwnTextsAreReadFromItsFolder)
{
    const auto source = make<LocalFilesystemService>(BUILD_DIR "/content/app/i18n")->clone();
    EXPECT_EQ(load(source, GERMAN), "complete");
    EXPECT_EQ(source->catalog()->find("Yes"), "Ja");
    EXPECT_EQ(load(source, "./xx/frontend.mo"), "No input mo file");
}

TEST(CatalogueSources, newerTextsComeFromTheServerWithTheirRevision)
{
    LocalBackend backend({ .content = { BUILD_DIR "/content/server" } });
    backend.start();
    const auto source
        = make<URLLoaderService>(QString::fromStdString(backend.baseUrl()) + "i18n", 7)->clone();
    EXPECT_EQ(load(source, GERMAN), "complete");
    EXPECT_EQ(source->catalog()->find("Yes"), "Ja");
    // The 7 given to the service must reach the server as the rev parameter of the first request.
    EXPECT_EQ(backend.requests("i18n/*").at(0).parameter("rev"), "7");
    EXPECT_NE(load(source, "./xx/frontend.mo"), "complete");
}
