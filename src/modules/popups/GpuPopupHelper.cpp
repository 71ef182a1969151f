/*
 * Fetches the bitmap font and the texture atlases that popups need, through one loader for each.
 * The font's result comes back to the shared helper as a listener and ends up in the static
 * `fontName`; atlases report straight to the caller's callbacks. Asking for atlases also asks for
 * the font if it isn't there yet.
 */
#include "modules/popups/GpuPopupHelper.h"

#include "common/logging/Log.h"
#include "isoengine/util/assets/IsoEngineBitmapFontLoader.h"
#include "runtime/gpu/BitmapFont.h"

namespace {
constexpr auto FONT = "app:/assets/font/TitilliumText22L-XBold_All_100.fnt";
constexpr auto FONT_PAGE = "app:/assets/font/TitilliumText22L-XBold_All_100.png";
} // namespace

GpuPopupHelper::GpuPopupHelper()
    : m_fontLoader(make<IsoEngineBitmapFontLoader>())
{
}

GpuPopupHelper& GpuPopupHelper::getInstance()
{
    // The reference is allocated and never deleted, so the helper isn't torn down among other
    // static objects at exit.
    static const auto& helper = *new Ref<GpuPopupHelper>(make<GpuPopupHelper>());
    return *helper;
}

void GpuPopupHelper::init()
{
    GpuPopupHelper& helper = getInstance();
    if (fontName == FONT_NOT_LOADED) // a load that is under way begins anew: a reload may have dropped it
        helper.m_fontLoader->loadFont(FONT, FONT_PAGE, &helper);
}

void GpuPopupHelper::loadAssets(const QStringList& atlases, const Atlases::Progress& progress,
    const Atlases::Finished& finished, bool fullResolution)
{
    init(); // it may have been stopped
    m_atlasLoader->load(atlases, fullResolution, progress, finished);
}

void GpuPopupHelper::stop()
{
    m_atlasLoader->cancel();
    m_fontLoader->cancel();
}

void GpuPopupHelper::assetLoaded(const QString&, const Value& asset)
{
    const auto font = asset.as<gpu::BitmapFont>();
    if (!font)
        return Log::debug(toString() + " asset loaded is not a bitmap font!");
    // From here on `init` does nothing, as the name is no longer `FONT_NOT_LOADED`.
    fontName = gpu::BitmapFont::registerFont(font);
    Log::debug(toString() + " registering bitmap font '" + fontName + "'");
}

// The name stays `FONT_NOT_LOADED`, so the next `init` or `loadAssets` tries again.
void GpuPopupHelper::assetError(const QString& url)
{
    Log::error(toString() + " error loading bitmap font from " + url);
}
