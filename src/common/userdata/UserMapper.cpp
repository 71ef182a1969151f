/*
 * Fills a player's record from a backend object and makes up a name where none came.
 */
#include "common/userdata/UserMapper.h"

#include "data/mapper/ConventionMapper.h"
#include "runtime/core/List.h"
#include "runtime/locale/Texts.h"

void UserMapper::mapData(const Value& target, const Value& source)
{
    const auto user = target.as<UserDataVO>();
    // Any source but a Dict leaves the record as it is, without a reset.
    if (user && source.is<Dict>())
        ConventionMapper().mapPlainMembers(*user, source);
}

void nameNamelessUser(UserDataVO& user)
{
    // Only a missing name is replaced; an empty one stays. The first third of the grid's id is
    // dropped: "abcdef" gives the suffix "cdef".
    if (user.name.isNull())
        user.name = _("trainer") + user.gridId.mid(user.gridId.size() / 3);
}
