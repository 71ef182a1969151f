#pragma once

#include "modules/klubMagazin/view/ui/MagazineUi.h"

/// The club magazine of the international edition, a popup.
class InternationalKlubMagazineUi : public MagazineUi {
public:
    explicit InternationalKlubMagazineUi(const Questions& questions);

    void setHeadline(const QString& text) override;
    void setPersonalNews(const Ref<News>& news) override;
};
