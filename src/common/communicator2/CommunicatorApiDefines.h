/*
 * Gives the backend calls their paths as compile-time strings; nothing is sent from here. The
 * paths are grouped by controller, the part before the first slash. A call is known by its path,
 * so two constants with equal text reach the same endpoint. The constants are plain character
 * pointers: == between two of them compares addresses, so compare their text instead, for example
 * as QString.
 */
#pragma once

/// The backend's endpoints, "controller/Action" below the launch setting "apiBaseURL". What begins
/// with "Get" only reads, or can be asked for again: GET_BET_REWARDS pays as well.
namespace CommunicatorApiDefines {

constexpr auto GET_USER = "user/GetUser";
constexpr auto INVITE_USER = "user/InviteUser";
constexpr auto INVITE_USERS = "user/InviteUsers";
constexpr auto GET_USERS = "user/GetUsers";
constexpr auto UPDATE_SETTINGS = "user/UpdateUserSetting";
constexpr auto GET_FRIENDS = "user/GetFriends";
constexpr auto GET_ASYNC_EVENTS = "user/GetAsynchronousEvents";
// Has the same path as GET_GRIDS below. Code that looks at the path alone can't tell which of the
// two was used.
constexpr auto GET_USER_GRIDS = "user/GetGrids";
constexpr auto FINISH_INTRO = "user/FinishIntro";
constexpr auto UNLOCK_ITEM = "user/UnlockItem";
// Only the constant speaks of succeeded instances; the path asks for achievement instances without
// that limit.
constexpr auto GET_SUCCEEDED_ACHIEVEMENT_INSTANCES = "user/GetAchievementInstances";
constexpr auto GET_USER_RANKING = "user/GetUserRanking";
constexpr auto GET_INVENTORY = "user/GetInventory";
constexpr auto GET_QUEST_TASK_INSTANCES = "user/GetQuestTaskInstances";
constexpr auto SKIP_QUEST = "user/SkipQuest";
// Unlike TRACK_FEATURE_USAGE this path isn't in REPORTS, so its loss isn't declared harmless to
// the player.
constexpr auto TRACK_QUEST_ACTION = "user/TrackFrontendAction";
constexpr auto BUY_CONTRACTS = "user/BuyContracts";
constexpr auto SET_QUEST_VIEWED = "user/SetQuestViewed";
constexpr auto GET_GRIDS = "user/GetGrids";
constexpr auto GET_USER_MESSAGES = "user/GetMessages";
constexpr auto TRACK_FEATURE_USAGE = "user/TrackFeatureUsage";
constexpr auto LOG_ERROR = "user/LogError";
constexpr auto LOGOUT = "user/logout";
constexpr auto LOGIN_USER = "user/Login";

constexpr auto AUTHENTICATE_DEVCIE = "auth/Device";

// The item catalogue on the content server: the beginning of its file name, and its end after "_" and the
// locale.
constexpr auto GET_ALL_ITEMS = "static/generated/AllItems";
// For the locale "de" the parts make "static/generated/AllItems_de.json". The underscore belongs
// to neither constant, so whoever joins them has to add it.
constexpr auto GET_ALL_ITEMS_DATATYPE = ".json";

constexpr auto GET_ALL_SOUNDS = "game/GetAllSounds";
constexpr auto GET_BALANCING = "game/GetLevelBalances";
constexpr auto GET_NPC_LIST = "game/GetAllNpcs";
constexpr auto GET_ALL_ACHIEVEMENTS = "game/GetAllAchievements";
constexpr auto GET_QUESTS = "game/GetQuests";
constexpr auto GET_ALL_CLUBS = "game/GetAllClubs";
constexpr auto GET_SHOP = "game/GetShop";
constexpr auto GET_ALL_COUNTRIES = "game/GetAllCountries";
constexpr auto GET_TRAININGS = "game/GetAllTrainings";
constexpr auto GET_PAYMENT_PROFILES = "game/GetPaymentProfiles";
constexpr auto GET_PORTAL_CONFIG = "game/GetPortalConfiguration";
constexpr auto GET_ITEM_CATEGORIES = "game/GetAllCategories";
constexpr auto GET_LEAGUE_STEPS = "game/GetAllLeagueSteps";
constexpr auto GET_FAQ_ARTICLES = "game/GetHelpArticles";
constexpr auto GET_FAQ_TOPICS = "game/GetAllHelpTopics";
constexpr auto PING = "game/Ping";

constexpr auto PLACE_ITEM = "grid/PlaceItem";
// Storing and destroying are different calls: this one goes to StoreItem, REMOVE_ITEM to
// DestroyItem. Both constants are strings, so the compiler won't notice if they are swapped.
constexpr auto UNPLACE_ITEM = "grid/StoreItem";
constexpr auto REMOVE_ITEM = "grid/DestroyItem";
constexpr auto MOVE_ITEM = "grid/MoveItem";
constexpr auto CHANGE_STATE = "grid/ChangeState";
constexpr auto CANCEL_STATE = "grid/ResetItem";
// LEVELUP_ITEM below has the same path. If the endpoint is renamed, both have to change together.
constexpr auto UPGRADE_ITEM = "grid/UpgradeItem";
constexpr auto REPAIR_ITEM = "grid/CleanItem";
constexpr auto LEVELUP_ITEM = "grid/UpgradeItem";
constexpr auto GET_ITEM_INSTANCES = "grid/GetItemInstances";
constexpr auto GET_ITEM_INSTANCE = "grid/GetItemInstance";

// The controller sets these apart from the ordinary calls: "cheat/PlaceItem" and "grid/PlaceItem"
// share an action but are two endpoints.
constexpr auto CHEAT_PLACE_ITEM = "cheat/PlaceItem";
constexpr auto CHEAT_REMOVE_ITEM = "cheat/DestroyItem";
constexpr auto CHEAT_MOVE_ITEM = "cheat/MoveItem";
constexpr auto CHEAT_UPDATE_VALUE = "cheat/UpdateValue";
// Some paths from here on have three parts. Code that takes a path apart can't count on a single
// slash: "cheat/user/search" has two, "cheat/login" has one.
constexpr auto CHEAT_SYNC_PAYMENTS = "cheat/user/syncpayments";
constexpr auto CHEAT_GET_TOURNAMENT_STATUS = "cheat/tournament/getstatus";
constexpr auto CHEAT_SEARCH_USER = "cheat/user/search";
constexpr auto CHEAT_LOGIN = "cheat/login";
constexpr auto CHEAT_USER_MESSAGE = "cheat/user/message";

constexpr auto GET_TEAM_PLAYERS = "player/GetPlayersByTeam";
constexpr auto GET_TRANSFER_MARKET_PLAYERS = "player/GetPlayersFromTransferMarket";
// By its path this puts the player on the transfer market, and REMOVE_PLAYER_FROM_TRANSFER_MARKET
// takes the player off it again. The purchase is a third call.
constexpr auto SELL_PLAYER = "player/AddPlayerToTransferMarket";
constexpr auto REMOVE_PLAYER_FROM_TRANSFER_MARKET = "player/RemovePlayerFromTransferMarket";
constexpr auto BUY_PLAYER_FROM_TRANSFER_MARKET = "player/BuyPlayerFromTransferMarket";
constexpr auto START_TRAINING = "player/StartTraining";
// The path says "Instantly": it asks to end a training at once, not to report one that has run its
// time.
constexpr auto FINISH_TRAINING = "player/FinishTrainingInstantly";
constexpr auto BOOST_FRESHNESS = "player/BoostFreshness";
constexpr auto HEAL_PLAYERS = "player/HealPlayers";

constexpr auto GET_TEAM = "team/GetTeam";
constexpr auto GET_TEAMS = "team/GetTeams";
constexpr auto SET_LINEUP = "team/SetLineUp";
constexpr auto SET_TACTICS = "team/SetTactics";
constexpr auto CREATE_TEAM = "team/CreateTeam";
constexpr auto CHANGE_TEAM_LOGO = "team/ChangeLogo";
constexpr auto CHANGE_TEAM_NAME = "team/ChangeName";
constexpr auto GET_TEAM_RANKING = "team/GetTeamRanking";
constexpr auto UNLOCK_TEAM_PLAYER_SLOT = "team/IncreasePlayerLimit";
constexpr auto BOOST_MORALE = "team/BoostMorale";
constexpr auto GET_TRAINING_INSTANCES = "team/GetTrainingInstances";

constexpr auto SCHEDULE_MATCH = "tournament/ScheduleFriendlyMatch";
// By their paths, this asks for pending matches and GET_MATCH_RESULTS for finished ones, while
// GET_MATCHES names no such state.
constexpr auto GET_SCHEDULED_MATCHES = "tournament/GetPendingMatches";
constexpr auto GET_MATCHES = "tournament/GetMatches";
constexpr auto GET_MATCH_RESULTS = "tournament/GetFinishedMatches";
constexpr auto GET_SETS_BY_MATCH = "tournament/GetSetsByMatch";
constexpr auto GET_TOURNAMENT_INSTANCES = "tournament/GetTournamentInstances";
constexpr auto GET_TOURNAMENT_SCHEDULE = "tournament/GetTournamentMatchesSchedule";
constexpr auto JOIN_TOURNAMENT = "tournament/JoinTournament";
constexpr auto LEAVE_TOURNAMENT = "tournament/LeaveTournament";
constexpr auto GET_TOURNAMENTS = "tournament/GetTournaments";
constexpr auto GET_NEXT_TOURNAMENT = "tournament/GetNextTournament";

constexpr auto CREATE_TRANSACTION = "payment/CreateTransaction";
// The constant and the path spell the verb differently. The path is what the backend sees, so the
// constant can be renamed freely but the string can't.
constexpr auto VARIFY_PAYMENT = "payment/VerifyFacebookPayment";

constexpr auto BONUS_GET_INVENTATIONS = "bonus/GetAllInvitations";
// The action doesn't begin with "Get", so the rule for repeating a request doesn't cover it,
// whereas it does cover GetDailyLoginSteps below.
constexpr auto BONUS_COLLECT_LOGIN_REWARDS = "bonus/CollectLoginRewards";
constexpr auto BONUS_GET_DAILY_LOGIN_STEPS = "bonus/GetDailyLoginSteps";

constexpr auto GET_ALL_NEWS = "communication/GetAllNews";
constexpr auto GET_SYSTEM_MESSAGES = "communication/GetSystemMessages";

constexpr auto GET_ACTIONCARD_INVENTORY = "actioncard/GetActionCardInventory";
constexpr auto GET_ALL_ACTIONCARDS = "actioncard/GetAllActionCards";
constexpr auto CRAFT_ACTIONCARD = "actioncard/CraftActionCard";
constexpr auto GET_LOOTITEM_INVENTORY = "actioncard/GetLootItemInventory";
constexpr auto COLLECT_LOOTITEMS_FOR_MATCH = "actioncard/CollectLootItemsForMatch";
constexpr auto GET_ALL_LOOTITEMS = "actioncard/GetAllLootItems";
// The paths differ in scope: cards are selected for a match, but played for a move.
constexpr auto SELECT_ACTIONCARDS_FOR_MATCH = "actioncard/SelectActionCardsForMatch";
constexpr auto PLAY_ACTIONCARD = "actioncard/PlayActionCardForMove";

constexpr auto GET_BETS = "bet/GetMyBets";
constexpr auto GET_BET_REWARDS = "bet/GetBetRewards";
constexpr auto PLACE_BET = "bet/PlaceBet";

/// Told for the developers alone: the player misses nothing if they are lost.
constexpr const char* REPORTS[] { TRACK_FEATURE_USAGE, LOG_ERROR };

} // namespace CommunicatorApiDefines
