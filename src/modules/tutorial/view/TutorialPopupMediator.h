#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/tutorial/view/ui/TutorialUi.h"

/// Explains screens: each by itself when it first opens, and whenever the player asks for it again.
class TutorialPopupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "TutorialPopupMediator";

    /// What a notification shows.
    using Triggers = std::vector<std::pair<QString, Ref<TutorialVo>>>;
    explicit TutorialPopupMediator(const Triggers& triggers);

    /// The setting that says whether a notification's tutorial was seen: "A::INFO_SHOP_OPENED" has
    /// "ShopOpened".
    static QString keyOf(const QString& notification);

protected:
    void close() override;

private:
    void show(const QString& notification, const Ref<TutorialVo>& tutorial);

    Ref<TutorialUi> m_view; // while one is shown
    QString m_key; // of its setting
};
