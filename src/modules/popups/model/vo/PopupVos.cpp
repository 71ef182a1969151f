/*
 * Lists the described fields of both popup records.
 */
#include "modules/popups/model/vo/PopupVos.h"

void InfoPopupVo::describe(Description& d) { d.fields<InfoPopupVo>(); }
void ConfirmationPopupVo::describe(Description& d) { d.fields<ConfirmationPopupVo>(); }
