/*
 * Replaces the files behind the AssetLoader by texts that a test puts into Files::files. While a
 * FilesAtHand lives, each request for one of its types lands in a Files object, which only notes
 * it. Nothing arrives until the test calls Files::answer(), so it can look at the state in
 * between. The lists are static because the AssetLoader, not the test, creates the Files objects.
 */
#pragma once

#include "isoengine/util/assets/IsoEngineTextureAtlasLoader.h"
#include "runtime/net/Loader.h"
#include "support/Pictures.h"
#include "support/Waiting.h"

#include <QBuffer>

/// A picture as the asset loader hands it over.
inline Ref<Loader> picture(const QString& pixels)
{
    QBuffer png;
    pictures::fromLetters(pixels).save(&png, "PNG");
    const auto loader = make<Loader>();
    loader->loadBytes(png.data(), "picture.png");
    // The content isn't there right after loadBytes(), so the clock has to go on for a while.
    waitUntil([&] { return bool(loader->content()); });
    return loader;
}

/// Has some files at hand; answers when it is told to.
struct Files : Object, IResourceLoader {
    Files(const QString&, const QString&) { }
    double progress() const override { return 0.5; }
    void load(const QString& url, const std::vector<Value>&, const Answer& answer) override
    {
        // Drops the first folder: "files/a/b.png" becomes "a/b.png", the key in `files`.
        const QString name = url.section('/', 1);
        asked << name;
        // The file is looked up when the answer is given, so a test may still add or change it
        // after the request.
        waiting.emplace_back([url, name, answer] { answer(url, fileAt(name)); });
    }
    static void answer()
    {
        while (!waiting.empty()) {
            // Copied and taken out before the call, since an answer may ask for more files and so
            // change the list. Those are answered in the same loop.
            const auto next = waiting.front();
            waiting.erase(waiting.begin());
            next();
        }
    }
    /// Pictures are told by their pixels; see `pictures::fromLetters`.
    static Value fileAt(const QString& url)
    {
        // An unknown file gives a null text, even if it should be a picture; an empty one is not
        // the same.
        const QString file = files.value(url);
        const bool isPicture = url.endsWith(".png") || url.endsWith(".jpg");
        return file.isNull() || !isPicture ? Value(file) : picture(file);
    }
    static inline QHash<QString, QString> files;
    static inline QStringList asked;
    static inline std::vector<std::function<void()>> waiting;
};

/// While one lives, all asset files come from there.
struct FilesAtHand {
    FilesAtHand()
    {
        AssetLoader::reset();
        AssetLoader::instance().init("files/");
        for (const auto* type : { "json", "png", "jpg", "fnt", "mp3" })
            AssetLoader::instance().setLoaderByType<Files>(type);
        Files::asked.clear();
    }
    ~FilesAtHand()
    {
        // Atlases made from these files must not reach the next test.
        IsoEngineTextureAtlasLoader::clearCache();
        AssetLoader::reset();
        AssetLoader::instance().restoreDefaults();
        Files::files.clear();
    }
    FilesAtHand(const FilesAtHand&) = delete;
};
