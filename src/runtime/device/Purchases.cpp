#include "runtime/device/Purchases.h"

#include "runtime/data/Digest.h"
#include "runtime/data/Json.h"
#include "runtime/data/Uri.h"
#include "runtime/files/Files.h"

SimulatedBilling::SimulatedBilling(const Ref<List<>>& products, const QString& file)
    : m_products(products)
    , m_file(file)
{
    if (!fileExists(file))
        return;
    try {
        for (const Value& purchase : elements(readJson(readFile(file))))
            if (purchase.is<Dict>())
                m_purchases->add(purchase);
    } catch (const Error&) {
        // What can't be read holds no purchases; the next one writes it anew.
    }
}

void SimulatedBilling::keep() const
{
    if (!m_file.isEmpty())
        writeFile(m_file, writeJson(m_purchases).toUtf8(), Access::Private);
}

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

/// The order is signed by its own Base64.
Ref<Dict> SimulatedBilling::order(const QString& productId)
{
    const QString id = "simulated." + randomUuid();
    const QString signedData = writeJson(make<Dict>(
        Dict { { "orderId", id }, { "productId", productId }, { "purchaseTime", Clock::get().wallTime() } }));
    const auto receipt
        = make<Dict>(Dict { { "signedData", signedData }, { "signature", base64(signedData.toUtf8()) } });
    const auto purchase
        = make<Dict>(Dict { { "orderID", id }, { "productId", productId }, { "receipt", receipt } });
    m_purchases->add(purchase);
    keep();
    return purchase;
}

void SimulatedBilling::pay(const QString& productId)
{
    if (product(productId))
        tellLater(PURCHASE_SUCCESSFUL, order(productId));
    else
        refuse(productId);
}

void SimulatedBilling::payLater(const QString& productId) { order(productId); }
void SimulatedBilling::refuse(const QString& productId) { tellLater(PURCHASE_ERROR, productId); }

void SimulatedBilling::removePurchase(const QString&, const QString& receipt)
{
    std::erase_if(m_purchases->items,
        [&](const Value& purchase) { return writeJson(readMember(purchase, "receipt")) == receipt; });
    keep();
}
