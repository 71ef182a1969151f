#include "runtime/device/Purchases.h"

#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/time/Clock.h"

void SimulatedBilling::tellLater(const QString& type, const Value& data)
{
    const Value text = data.isNone() ? Value() : Value(escape(writeJson(data)));
    Clock::get().after(0,
        [self = Ref<SimulatedBilling>(this), type, text] { self->dispatch(*make<StoreEvent>(type, text)); });
}

Ref<Dict> SimulatedBilling::product(const QString& id) const
{
    for (const Value& entry : *m_products)
        if (const auto product = entry.as<Dict>(); product->get("productId") == Value(id))
            return product;
    return {};
}

void SimulatedBilling::initialise(const QString&, bool) { tellLater(ENABLED); }

void SimulatedBilling::requestProductInfo(const QStringList& productIds, const QStringList&)
{
    const auto details = make<Dict>();
    for (const QString& id : productIds)
        if (const auto found = product(id))
            details->set(id, found);
    tellLater(
        PRODUCT_INFO_RECEIVED, make<Dict>(Dict { { "details", details }, { "purchases", m_purchases } }));
}

void SimulatedBilling::purchase(const QString& productId)
{
    if (!sells || !product(productId)) {
        tellLater(PURCHASE_ERROR);
        return;
    }
    const QString order = QString("simulated.%1").arg(++m_orders);
    const QString signedData = writeJson(make<Dict>(Dict {
        { "orderId", order }, { "productId", productId }, { "purchaseTime", Clock::get().wallTime() } }));
    const auto receipt
        = make<Dict>(Dict { { "signedData", signedData }, { "signature", base64(signedData.toUtf8()) } });
    const auto purchase
        = make<Dict>(Dict { { "orderID", order }, { "productId", productId }, { "receipt", receipt } });
    m_purchases->add(purchase);
    tellLater(PURCHASE_SUCCESSFUL, purchase);
}

void SimulatedBilling::removePurchase(const QString& productId, const QString&)
{
    std::erase_if(m_purchases->items,
        [&](const Value& purchase) { return purchase.as<Dict>()->get("productId") == Value(productId); });
}
