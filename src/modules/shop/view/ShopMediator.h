#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/shop/view/ShopUi.h"

class MatchVO;
class PlacingOptionsVo;

/// Opens the shop, keeps it up to date, and passes on what is chosen. It lives as long as the shop is open.
class ShopMediator : public DialogMediator {
public:
    static constexpr auto NAME = "ShopMediator";

    ShopMediator();

protected:
    void onRegister() override;
    void onRemove() override;
    void goBack() override;
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Value& tab);
    void openWith(const GpuPopupBackgroundUi::Atlases& atlases);
    void refill() { showTab({}); }
    void showTab(const QString& tab);
    void fill(const QString& tab);

    void takePaymentProfiles(const Value& profiles);
    void takePackages();
    void matchStarted(const Ref<MatchVO>& match);
    void place(const Ref<PlacingOptionsVo>& options);

    Ref<ShopUtil> m_shopUtil;
    Ref<ShopUi> m_view;
    QString m_tab; // that was asked for last
    Handler m_showCategories; // none while they are shown
    bool m_openedOnCategory = false; // which nobody has left since
};
