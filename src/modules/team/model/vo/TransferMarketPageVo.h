#pragma once

#include "modules/team/model/vo/PlayerVo.h"

/// The page of the transfer market that is looked at.
class TransferMarketPageVo : public Object {
public:
    FIELDS_OF(TransferMarketPageVo)
    FIELD(int, page) = 0; // from 1; 0 before the first load
    FIELD(int, resultSize) = 0; // players on all pages
    int pageSize = -1; // of the fullest page so far
    int numPages = 0;
    FIELD(Ref<Players>, players); // none while a page is loading
    Ref<ZoneVo> zone; // of the players looked for; none for all

    static void describe(Description& d);
};
