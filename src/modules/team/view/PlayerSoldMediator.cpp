/*
 * Tells the user by message, with the player's full name, when a player was sold.
 */
#include "modules/team/view/PlayerSoldMediator.h"

#include "modules/main/util/StringUtils.h"
#include "modules/popups/Messages.h"
#include "modules/team/TeamDefines.h"
#include "runtime/locale/Texts.h"

PlayerSoldMediator::PlayerSoldMediator()
    : Mediator(NAME)
{
    hear(TeamDefines::INFO_PLAYER_SOLD, { this, &PlayerSoldMediator::tell });
}

void PlayerSoldMediator::tell(const Ref<PlayerVo>& player)
{
    // Translated before the name is put in, so one text serves all players.
    tellPlayer(
        *this, StringUtils::replace(_("Player %1$s was sold"), { player->fullName() }), _("Player sold"));
}
