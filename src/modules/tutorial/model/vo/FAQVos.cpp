/*
 * Describes both records by the fields that their classes declare.
 */
#include "modules/tutorial/model/vo/FAQVos.h"

void FAQTopicsVo::describe(Description& d) { d.fields<FAQTopicsVo>(); }

void FAQArticlesVo::describe(Description& d) { d.fields<FAQArticlesVo>(); }
