#pragma once

#include "modules/klubMagazin/view/MagazineMediator.h"
#include "modules/klubMagazin/view/ui/KlubMagazineUi.h"

/// The magazine of the German-speaking edition. It stays when it closes, and opens again as it was left.
class KlubMagazineMediator : public MagazineMediator {
public:
    static constexpr auto NAME = "KlubMagazineMediator";

    KlubMagazineMediator();

protected:
    Ref<MagazineUi> makeView(const MagazineUi::Questions& questions) override;
    void openView() override;
    void close() override { takeOff(); }
    void prepareResult(MatchRewardVo& rewards) override { rewards.showRewardCounter = false; }

private:
    QString clubFeed() const;
    QString globalFeed() const;
    void loadFeed(const QString& url, bool isGlobal);
    void showFeeds();

    Ref<KlubMagazineUi> m_ui;
};
