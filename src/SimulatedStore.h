#pragma once

#include "runtime/device/Purchases.h"

/// A store for machines that have none. It asks the player before it sells something, as a store would, and
/// then wants no money. Purchases that aren't finished outlive the program.
class SimulatedStore : public SimulatedBilling {
public:
    /// The file lists its products; see `SimulatedBilling`. "title_de" and the like are translations.
    explicit SimulatedStore(const QString& productsFile);

    void purchase(const QString& productId) override;
};
