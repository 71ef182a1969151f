#pragma once

/// The help pages.
namespace FAQDefines {

/// Opens them. Body: a FAQSessionVO or a topic's id; none for the first topic.
constexpr auto INFO_FAQ_POPUP_REQUESTED = "FAQDefines::INFO_FAQ_POPUP_REQUESTED";

// Topics and articles that others open, by their uuids.
constexpr auto FAQ_TOPIC_CLUB_TERRAIN_RESOURCES = "53c7d01d8843f9.30276248";
constexpr auto FAQ_ARTICLE_FANS = "53c7d5e1a0b956.04236578";
constexpr auto FAQ_ARTICLE_STADIUM_CAPACITY = "53c7d5e19d0107.44112169";

} // namespace FAQDefines
