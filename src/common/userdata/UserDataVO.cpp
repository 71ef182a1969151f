/*
 * Hands the declared fields of UserDataVO to its class description.
 */
#include "common/userdata/UserDataVO.h"

void UserDataVO::describe(Description& d) { d.fields<UserDataVO>(); }
