#include "tessaly/display/SceneLayoutRenderers.h"

#include "tessaly/display/IsoContainer.h"

#include <bit>
#include <numeric>

namespace {

/// For each box, the set of boxes that begin before it ends, on one axis. A set has a bit for each box, 64 in
/// a word; boxes that end at the same place share it.
class BeginningBefore {
public:
    BeginningBefore(const std::vector<double>& begin, const std::vector<double>& end)
        : m_words((begin.size() + 63) / 64)
        , m_setOf(begin.size())
    {
        const auto byBegin = sorted(begin);
        const auto byEnd = sorted(end);
        std::vector<uint64_t> set(m_words);
        auto next = byBegin.begin();
        for (size_t i = 0; i < byEnd.size(); ++i) {
            if (i == 0 || end[byEnd[i]] != end[byEnd[i - 1]]) {
                for (; next != byBegin.end() && begin[*next] < end[byEnd[i]]; ++next)
                    set[*next / 64] |= uint64_t(1) << *next % 64;
                m_sets.insert(m_sets.end(), set.begin(), set.end());
            }
            m_setOf[byEnd[i]] = m_sets.size() - m_words;
        }
    }

    const uint64_t* of(int box) const { return &m_sets[m_setOf[box]]; }

private:
    static std::vector<int> sorted(const std::vector<double>& places)
    {
        std::vector<int> order(places.size());
        std::iota(order.begin(), order.end(), 0);
        std::ranges::sort(order, {}, [&](int box) { return places[box]; });
        return order;
    }

    size_t m_words;
    std::vector<uint64_t> m_sets; // one after another
    std::vector<size_t> m_setOf; // where each box's set begins
};

} // namespace

std::vector<int> DefaultSceneLayoutRenderer::drawingOrder(const Boxes& boxes)
{
    const int count = int(boxes.begin[0].size());
    const BeginningBefore x(boxes.begin[0], boxes.end[0]);
    const BeginningBefore y(boxes.begin[1], boxes.end[1]);
    const BeginningBefore z(boxes.begin[2], boxes.end[2]);

    const int words = (count + 63) / 64;
    std::vector<uint64_t> waiting(words, ~uint64_t(0));
    if (count % 64)
        waiting.back() = (uint64_t(1) << count % 64) - 1;

    // Before a box is drawn, all that wait behind it are, the first ones first.
    struct Step {
        int box;
        int word; // those behind it in the words before have been drawn
        const uint64_t *x, *y, *z;
    };
    std::vector<Step> steps;
    std::vector<int> order;
    order.reserve(count);
    for (int first = 0; first < count; ++first) {
        const auto begin = [&](int box) {
            waiting[box / 64] &= ~(uint64_t(1) << box % 64);
            steps.push_back({ box, first / 64, x.of(box), y.of(box), z.of(box) });
        };
        if (waiting[first / 64] >> first % 64 & 1)
            begin(first);
        while (!steps.empty()) {
            Step& step = steps.back();
            uint64_t behind = 0;
            for (; step.word < words; ++step.word)
                if ((behind = waiting[step.word] & step.x[step.word] & step.y[step.word] & step.z[step.word]))
                    break;
            if (behind) {
                begin(step.word * 64 + std::countr_zero(behind));
            } else {
                order.push_back(step.box);
                steps.pop_back();
            }
        }
    }
    return order;
}

void DefaultSceneLayoutRenderer::renderScene(IsoContainer& scene)
{
    const auto& objects = scene.displayListChildren();
    Boxes boxes;
    for (auto* edges : { &boxes.begin, &boxes.end })
        for (auto& axis : *edges)
            axis.reserve(objects.size());
    for (const auto& object : objects) {
        const IBounds box = object->isoBounds();
        boxes.begin[0].push_back(box.left);
        boxes.begin[1].push_back(box.back);
        boxes.begin[2].push_back(box.bottom);
        boxes.end[0].push_back(box.right);
        boxes.end[1].push_back(box.front);
        boxes.end[2].push_back(box.top);
    }
    std::vector<Ref<IsoContainer>> order;
    order.reserve(objects.size());
    for (const int object : drawingOrder(boxes))
        order.push_back(objects[object]);
    scene.arrangeChildren(order);
}

void SimpleSceneLayoutRenderer::renderScene(IsoContainer& scene)
{
    auto order = scene.displayListChildren();
    std::ranges::stable_sort(order, {}, [this](const Ref<IsoContainer>& object) {
        std::vector<double> places;
        for (const QString& property : sortOnProps)
            places.push_back(readMember(object, property).to<double>());
        return places;
    });
    scene.arrangeChildren(order);
}
