#include "tessaly/display/SceneLayoutRenderers.h"

#include "tessaly/display/IsoContainer.h"

#include <bit>

namespace {

/// How many of the sorted places lie before one. Without a branch, which the processor could only guess.
size_t countBefore(const std::vector<double>& places, double place)
{
    const double* from = places.data();
    for (size_t left = places.size(); left > 0;) {
        const size_t half = (left + 1) / 2;
        from += half * size_t(from[half - 1] < place);
        left -= half;
    }
    return from - places.data();
}

/// For each box, the set of boxes that begin before it ends, on one axis. A set has a bit for each box, 64 in
/// a word. On a grid many boxes begin at the same places, so there are far fewer sets than boxes.
class BeginningBefore {
public:
    BeginningBefore(const std::vector<double>& begin, const std::vector<double>& end)
        : m_end(end)
        , m_words((begin.size() + 63) / 64)
    {
        for (const double place : begin)
            if (const size_t i = countBefore(m_places, place); i == m_places.size() || m_places[i] != place)
                m_places.insert(m_places.begin() + i, place);

        m_sets.resize((m_places.size() + 1) * m_words);
        for (size_t box = 0; box < begin.size(); ++box)
            m_sets[(countBefore(m_places, begin[box]) + 1) * m_words + box / 64] |= uint64_t(1) << box % 64;
        for (size_t i = m_words; i < m_sets.size(); ++i)
            m_sets[i] |= m_sets[i - m_words];
    }

    const uint64_t* of(int box) const { return &m_sets[countBefore(m_places, m_end[box]) * m_words]; }

private:
    const std::vector<double>& m_end;
    size_t m_words;
    std::vector<double> m_places; // where boxes begin, sorted
    std::vector<uint64_t> m_sets; // of those that begin before the first place, the second and so on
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
