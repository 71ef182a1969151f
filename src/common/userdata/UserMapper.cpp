#include "common/userdata/UserMapper.h"

#include "data/mapper/MappingUtil.h"
#include "runtime/core/List.h"
#include "runtime/locale/Texts.h"

void UserMapper::mapData(const Value& target, const Value& source)
{
    const auto user = target.as<UserDataVO>();
    const auto record = source.as<Dict>();
    if (!user || !record)
        return;
    const auto text = [&](const char* key) { return record->get<QString>(key); };
    const auto number = [&](const char* key) { return MappingUtil::parseNumber(record->get(key)); };
    const auto integer = [&](const char* key) { return MappingUtil::parseInteger(record->get(key)); };
    const auto flag = [&](const char* key) { return MappingUtil::parseBoolean(record->get(key)); };

    user->name = text("name");
    user->id = text("id");
    user->gridId = text("grid_id");
    user->avatarImageUrl = text("avatar_image_url");
    user->avatarImageSmallUrl = text("avatar_image_small_url");
    user->userServerId = text("user_server_id");
    user->teamId = text("team_id");
    user->registered = text("registered");
    user->experiencePoints = number("experience_points");
    user->experienceLevel = number("experience_level");
    user->premiumMoney = number("premium_money");
    user->standardMoney = number("standard_money");
    user->contracts = number("contracts");
    user->rank = integer("rank");
    user->dailyLoginCount = integer("daily_login_count");
    user->isEditor = flag("is_editor");
    user->canCheat = flag("can_cheat");
    user->isAdmin = flag("is_admin");
}

void nameNamelessUser(UserDataVO& user)
{
    if (user.name.isNull())
        user.name = _("trainer") + user.gridId.mid(user.gridId.size() / 3);
}
