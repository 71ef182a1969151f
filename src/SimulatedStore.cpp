/*
 * Shows a dialog in place of a store's own purchase form and turns its buttons into calls on the
 * billing object. A purchase looks up the product, registers a mediator that fills a clip with its
 * texts, and returns; the answer comes later. The pressed button closes the dialog and hands the
 * product id to pay, payLater or refuse, and the back key refuses.
 */
#include "SimulatedStore.h"

#include "modules/main/Main.h"
#include "modules/popups/view/DialogMediator.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/data/Json.h"
#include "runtime/files/Files.h"
#include "runtime/files/Folders.h"
#include "runtime/locale/Texts.h"
#include "ui/components/Button.h"
#include "ui/components/Widgets.h"

namespace {

/// The player can also let the purchase fail, or pay when the game has ended.
class StoreQuestion : public DialogMediator {
public:
    StoreQuestion(const Ref<SimulatedBilling>& store, const Dict& product)
        : DialogMediator({})
        , m_store(store)
        , m_id(product.get<QString>("productId"))
    {
        m_clip->write("headline", _("Simulated store"));
        // The first two letters of the locale choose the key: "de_DE" reads "title_de". An empty
        // translation falls back to the plain title.
        const QString translated = product.get<QString>("title_" + Texts::get().locale().left(2));
        m_clip->write("product", translated.isEmpty() ? product.get<QString>("title") : translated);
        m_clip->write("description", product.get<QString>("description"));
        m_clip->write("price", product.get<QString>("price"));
        addButton("btnBuy", _("Buy"), &SimulatedBilling::pay);
        addButton("btnLater", _("Pay later"), &SimulatedBilling::payLater);
        addButton("btnCancel", _("Cancel"), &SimulatedBilling::refuse);
        addButton("btnFail", _("Let it fail"), &SimulatedBilling::refuse);
    }

protected:
    void onRegister() override { open(m_clip); }
    /// By the back key.
    void close() override
    {
        DialogMediator::close();
        m_store->refuse(m_id);
    }

private:
    void addButton(
        const QString& name, const QString& label, void (SimulatedBilling::*deed)(const QString& productId))
    {
        m_widgets.add<Button>(m_clip->need(name), label)->clickSignal.add(this, [this, deed] {
            // The base version is named explicitly, because this class's own close() would also
            // refuse the purchase before the chosen deed runs.
            DialogMediator::close();
            ((*m_store).*deed)(m_id);
        });
    }

    const Ref<SimulatedBilling> m_store;
    const QString m_id;
    const Ref<Clip> m_clip = ClipLibrary::shared().make("StoreQuestion");
    Widgets m_widgets;
};

} // namespace

SimulatedStore::SimulatedStore(const QString& productsFile)
    : SimulatedBilling(readJson(readFile(productsFile)).as<List<>>(),
        pathInside(Folder::User, "Velmora/simulated-store.json"))
{
}

void SimulatedStore::purchase(const QString& productId)
{
    // An id without a product is refused at once, so that the caller still gets an answer although
    // no dialog opens.
    if (const auto item = product(productId))
        Core::get(Main::NAME)->registerMediator(make<StoreQuestion>(this, *item));
    else
        refuse(productId);
}
