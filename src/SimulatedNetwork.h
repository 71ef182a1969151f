#pragma once

#include "runtime/device/Extensions.h"

/// A social network for machines without one. Where its pages would ask who signs in or who is invited, it
/// asks the player itself.
class SimulatedNetwork : public WebLoginExtension {
public:
    /// The file lists its members, each with `accessToken`, `id` and `name`.
    explicit SimulatedNetwork(const QString& membersFile);

    void signIn(const Handler& report, const Ref<Stage>& stage, const QStringList& permissions,
        const Ref<WebView>& view, const QString& redirectAddress) override;
    /// Whatever the dialog: it invites a friend.
    void openDialog(const QString& dialog, const Handler& report, const Ref<Stage>& stage,
        const Ref<WebView>& view, const Ref<Dict>& parameters) override;

private:
    const Ref<List<>> m_members;
};
