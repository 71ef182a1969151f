#pragma once

#include <vector>

/// Sorts by a function that answers a number below, at or above 0, as subtraction does. Equal elements keep
/// their order. Unlike the standard's sorts it is safe when the function contradicts itself (a random one
/// shuffles) and when it throws: the order reached so far stays.
template <class T, class Compare> void sortStable(std::vector<T>& items, Compare compare)
{
    const size_t size = items.size();
    std::vector<T> merged;
    merged.reserve(size);
    for (size_t width = 1; width < size; width *= 2) {
        for (size_t start = 0; start + width < size; start += 2 * width) {
            const size_t middle = start + width;
            const size_t end = std::min(middle + width, size);
            merged.clear();
            size_t left = start, right = middle;
            while (left < middle && right < end)
                merged.push_back(compare(items[right], items[left]) < 0 ? items[right++] : items[left++]);
            merged.insert(merged.end(), items.begin() + left, items.begin() + middle);
            std::copy(merged.begin(), merged.end(), items.begin() + start);
        }
    }
}
