#pragma once

#include <random>
#include <string>

namespace localbackend {

/// Falls the same way for the same name, whatever fell for others before.
class Dice {
public:
    explicit Dice(const std::string& name)
    {
        std::seed_seq seed(name.begin(), name.end());
        m_random.seed(seed);
    }
    int between(int least, int most) { return least + int(m_random() % (most - least + 1)); }
    template <class List> auto& oneOf(const List& list) { return list[between(0, int(std::size(list)) - 1)]; }

private:
    std::minstd_rand m_random;
};

} // namespace localbackend
