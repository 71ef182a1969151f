/*
 * Each class hands its own declared fields to the description.
 */
#include "modules/klubMagazin/model/vo/FeedVO.h"

void FeedItemVO::describe(Description& d) { d.fields<FeedItemVO>(); }
void FeedImageVO::describe(Description& d) { d.fields<FeedImageVO>(); }
void FeedVO::describe(Description& d) { d.fields<FeedVO>(); }
