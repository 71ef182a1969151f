#pragma once

#include <functional>

/// A figure that the program promises to keep: how many times longer a piece of work takes than the bare work
/// inside it. Both are measured in one run, so that the machine doesn't matter.
///
///     const Figure records("records from JSON", 3, [] { readRecords(text()); }, [] { parse(text()); });
class Figure {
public:
    /// The median of so many measurements counts: the closer to its limit, the more it needs.
    Figure(const char* name, double limit, std::function<void()> work, std::function<void()> bare,
        int measurements = 5);
    /// For work that is measured in a way of its own: both answer the time that it took, in seconds.
    static Figure ofTimes(
        const char* name, double limit, std::function<double()> work, std::function<double()> bare);

    /// For something else than time, such as bytes.
    static Figure ofAmounts(
        const char* name, double limit, std::function<double()> work, std::function<double()> bare);

private:
    Figure() = default;
};
