#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

#include "engine/Driver.h"

namespace sorvane {

// What a page says against what happens: each figure that the player has read before he agrees is what comes or goes then.
struct Deal {
    const char* Name;
    std::function<void()> Open;            // until he can agree
    std::function<std::string()> Says;     // all that he has read by then
    std::vector<std::function<int()>> Of;  // what its figures are of, in their order
    std::function<void()> Agree;
};

// The whole numbers of a text, but for those in its tags.
inline std::vector<int> Figures(const std::string& text) {
    std::vector<int> figures;
    bool isTag = false, isFigure = false;
    for (const char letter : text) {
        const bool isDigit = !isTag && letter >= '0' && letter <= '9';
        if (isDigit && !isFigure) figures.push_back(0);
        if (isDigit) figures.back() = figures.back() * 10 + letter - '0';
        isFigure = isDigit;
        isTag = letter == '<' || (isTag && letter != '>');
    }
    return figures;
}

inline void Keep(Driver& driver, const Deal& deal) {
    SCOPED_TRACE(deal.Name);
    deal.Open();
    driver.Wait(0.5f);
    const std::vector<int> said = Figures(deal.Says());
    ASSERT_EQ(said.size(), deal.Of.size()) << deal.Says();
    std::vector<int> before;
    for (const auto& amount : deal.Of) before.push_back(amount());
    const auto changes = [&] {
        std::vector<int> changed;
        for (size_t i = 0; i < before.size(); ++i) changed.push_back(std::abs(deal.Of[i]() - before[i]));
        return changed;
    };
    deal.Agree();
    EXPECT_TRUE(driver.WaitUntil([&] { return changes() == said; }, 20))
        << deal.Says() << ": " << testing::PrintToString(changes()) << " and not " << testing::PrintToString(said);
}

}  // namespace sorvane
