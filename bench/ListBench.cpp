/*
 * Checks that a frame of a scrolled list costs about the same with 5,000 rows as with 50.
 * ScrolledList sets up a stage with one list of numbers, for which PlayerRow makes the rows. Each
 * paintFrame scrolls on and paints. The lists are static, so filling them falls into the first
 * call alone.
 */
#include "bench/Figure.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/core/List.h"
#include "runtime/display/Painting.h"
#include "runtime/display/Stage.h"
#include "runtime/text/TextField.h"
#include "ui/components/ListUi.h"
#include "ui/components/layout/Columns.h"

namespace {

constexpr QSize WINDOW(600, 500);

/// A row as the squad's list has them.
class PlayerRow : public AbstractRenderer {
public:
    PlayerRow()
        : AbstractRenderer(ClipLibrary::shared().make("ListRow"))
        , m_name(make<TextField>(400, 30))
    {
        m_name->setPosition(80, 18);
        displayObject().as<Container>()->add(m_name);
    }

protected:
    void render(const Value& number) override { m_name->setText("Player " + number.toString()); }

private:
    Ref<TextField> m_name;
};

/// A list in its window, which scrolls on by three pixels a frame.
class ScrolledList {
public:
    explicit ScrolledList(int count)
    {
        // The library is shared by the whole program, so the folder is added just when the row's
        // clip isn't known yet.
        if (!ClipLibrary::shared().has("ListRow"))
            ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
        const auto numbers = make<List<>>();
        for (int i = 0; i < count; ++i)
            numbers->add(i);
        m_list->setData(numbers);
        m_stage->resize(WINDOW);
        m_stage->add(m_list->displayObject());
    }
    void paintFrame()
    {
        static QImage window(WINDOW, QImage::Format_RGB32);
        // Runs 3, 6 and so on to 2001, then starts again at 0.
        m_way = m_way > 2000 ? 0 : m_way + 3;
        // The list takes a share of its overflow, not pixels. Dividing makes both lists move by
        // the same three pixels, however long they are: with an overflow of 4,000, a way of 1,000
        // gives 0.25.
        m_list->jumpTo(0, m_way / m_list->contentOverflow().y());
        QPainter painter(&window);
        painter.setRenderHints(SMOOTH);
        m_stage->paint(painter, {}, 1);
    }

private:
    Ref<Stage> m_stage = make<Stage>();
    Ref<ListUi> m_list = make<ListUi>(
        make<Container>(), make<PlayerRow>, make<VLayout>(-1, 6), WINDOW.width(), WINDOW.height());
    double m_way = 0;
};

const Figure longLists(
    "frame of a scrolled list of 5,000 (50)", 1.1,
    [] {
        static ScrolledList list(5000);
        list.paintFrame();
    },
    [] {
        static ScrolledList list(50);
        list.paintFrame();
    });

} // namespace
