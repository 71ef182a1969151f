#pragma once

/// The help pages.
namespace FAQDefines {

/// Opens them. Body: a FAQSessionVO or a topic's id; none for the first topic.
constexpr auto INFO_FAQ_POPUP_REQUESTED = "FAQDefines::INFO_FAQ_POPUP_REQUESTED";
constexpr auto INFO_FAQ_TOPICS_LOADED = "FAQDefines::INFO_FAQ_TOPICS_LOADED"; // body: FAQTopics
/// Body: FAQArticles to be shown; none if the topic has none.
constexpr auto INFO_FAQ_ARTICLES_LOADED = "FAQDefines::INFO_FAQ_ARTICLES_LOADED";
/// Body: the article to be scrolled to, or none.
constexpr auto INFO_CURRENT_ARTICLE_SET = "FAQDefines::INFO_CURRENT_ARTICLE_SET";

/// Shows a topic's articles. Body: FAQTopicsVo.
constexpr auto CMD_LOAD_ARTICLES_OF_FAQ_TOPIC = "FAQDefines::CMD_LOAD_ARTICLES_OF_FAQ_TOPIC";
/// Body: the uuid of the article to scroll to once it is shown; none for none.
constexpr auto CMD_SET_ARTICLE_UUID = "FAQDefines::CMD_SET_ARTICLE_UUID";

// Topics and articles that others open, by their uuids.
constexpr auto FAQ_TOPIC_CLUB_TERRAIN_RESOURCES = "53c7d01d8843f9.30276248";
constexpr auto FAQ_ARTICLE_FANS = "53c7d5e1a0b956.04236578";
constexpr auto FAQ_ARTICLE_STADIUM_CAPACITY = "53c7d5e19d0107.44112169";

} // namespace FAQDefines
