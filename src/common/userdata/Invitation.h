#pragma once

#include "common/facebook/FbDefines.h"
#include "common/userdata/UserDataDefines.h"
#include "modules/login/LoginDefines.h"
#include "runtime/mvc/Notifier.h"

/// Friends are those of the social network: whoever plays on the device alone joins it first.
inline void inviteFriends(const Notifier& sender)
{
    const bool isOnDeviceAlone = LoginDefines::LOGIN_TYPE == LoginDefines::LOCALE_LOGIN;
    sender.send(isOnDeviceAlone ? FbDefines::CMD_SYNC_WITH_FACEBOOK : UserDataDefines::CMD_INVITE_FRIENDS);
}
