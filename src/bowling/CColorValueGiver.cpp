#include "bowling/CColorValueGiver.h"
#include "platform/core/Describe.h"

void CColorValueGiver::Awake() { // the first colour is for the value 0, the next one for 1, and so on
    for (size_t i = 0; i < m_ColorsToConsider.size(); ++i) m_ColorsToConsider[i].m_MaxValue = static_cast<float>(i);
}
Colour CColorValueGiver::GetColorFor(float value) const {
    const auto stop = std::ranges::find_if(m_ColorsToConsider, [value](const ColorSet& set) { return value <= set.m_MaxValue; });
    if (m_ColorsToConsider.empty()) return {};
    if (stop == m_ColorsToConsider.end() || stop == m_ColorsToConsider.begin()) return m_ColorsToConsider.front().m_Color;
    return Lerp(std::prev(stop)->m_Color, stop->m_Color, value);
}

DESCRIBE(ColorSet, m_MaxValue, m_Color)
DESCRIBE(CColorValueGiver, m_ColorsToConsider)
