/*
 * Describes the FIELD members; wasRead, a plain member, stays out.
 */
#include "modules/news/model/vo/NewsVo.h"

void NewsVo::describe(Description& d) { d.fields<NewsVo>(); }
