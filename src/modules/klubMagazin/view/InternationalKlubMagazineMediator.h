#pragma once

#include "modules/klubMagazin/view/MagazineMediator.h"
#include "modules/klubMagazin/view/ui/InternationalKlubMagazineUi.h"

/// The magazine of the international edition, made anew each time that it opens.
class InternationalKlubMagazineMediator : public MagazineMediator {
public:
    static constexpr auto NAME = "InternationalKlubMagazineMediator";

    InternationalKlubMagazineMediator()
        : MagazineMediator(NAME)
    {
    }

protected:
    Ref<MagazineUi> makeView(const MagazineUi::Questions& questions) override
    {
        return make<InternationalKlubMagazineUi>(questions);
    }
    void openView() override { open(m_view->displayObject()); }
};
