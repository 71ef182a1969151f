#pragma once

#include <QString>

/// The support desk's addresses. Set them before the game starts.
namespace ZendeskDefines {

/// A form's address is this and the form's number.
inline QString BASE_HREF = "https://support.velmora.example/account/dropboxes/";
inline QString API_KEY_DE = "10000001"; // the form, if the backend names none

} // namespace ZendeskDefines
