/*
 * Moves the board's texture by one advert, waits, and repeats. Awake finds the material and sets
 * the values, and OnEnable then starts the routine; without a material neither does any scrolling.
 */
#include "presentation/PerimeterScrolling.h"

#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(PerimeterScrolling, m_matScroll)

void PerimeterScrolling::Awake() {
    if (const auto renderer = Object().Get<Renderer>()) {
        renderer->UniqueMaterial();
        m_matScroll = renderer->Materials.front();
    }
    // These values replace what the fields held before, including those given in the header.
    m_nNumberOfBanners = 6;
    m_fTimeBetweenScroll = 5;
    m_fScrollSpeed = 0.002f;
    m_fIncrementValue = 0.16666667f;
    m_fInitialXOffset = 0;
    if (m_matScroll) SetOffset(0);
}
void PerimeterScrolling::OnEnable() { // restarts the scrolling, which ended when the board was switched off
    if (!m_matScroll) return;
    // Returns to a whole advert if the board was switched off midway: 0.2 becomes 0.1667.
    SetOffset(std::round(Offset / m_fIncrementValue) * m_fIncrementValue);
    Run(ScrollTexture());
}

void PerimeterScrolling::SetOffset(float offset) {
    Offset = offset;
    m_matScroll->SetOffset("_MainTex", {m_fInitialXOffset, offset});
}

Routine PerimeterScrolling::ScrollTexture() {
    while (true) {
        co_await Seconds(m_fTimeBetweenScroll);
        const float next = Offset + m_fIncrementValue;
        while (next - Offset > 0.001f) {
            SetOffset(Offset + m_fScrollSpeed);
            co_await NextFrame();
        }
        // About 83 steps of 0.002 reach 0.166; this sets the exact end, so errors do not add up.
        SetOffset(next);
    }
}
