#pragma once

/// The notifications of the club magazine.
namespace KlubMagazineDefines {

constexpr auto INFO_FEED_LIST_REQUIRED = "KlubMagazinDefines::INFO_FEED_LIST_REQUIRED"; // opens it

} // namespace KlubMagazineDefines
