#pragma once

/// The help pages.
namespace FAQDefines {

constexpr auto INFO_FAQ_POPUP_REQUESTED = "FAQDefines::INFO_FAQ_POPUP_REQUESTED"; // opens them

} // namespace FAQDefines
