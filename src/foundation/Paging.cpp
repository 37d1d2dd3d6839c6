#include "foundation/Paging.h"
#include "foundation/DebugUtils.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include <fmt/format.h>

namespace {
template <class Bullets> void ConnectButtons(Bullets& bullets) {
    for (const SliderScrollData& page : bullets.m_SliderButton)
        if (page.sliderButton)
            page.sliderButton->Clicked.Add(&bullets,
                                           [&bullets, value = page.scrollbarValue] { bullets.OnBulletButtonClicked(value); });
}
template <class Bullets> void ConnectScrollbar(Bullets& bullets) {
    bullets.m_Scrollbar->Changed.Add(&bullets, [&bullets](float value) { bullets.ScrollbalSpriteUpdate(value); });
}
} // namespace

void CBulletButton::Awake() { ConnectButtons(*this); }
void CBulletButton::Start() { ConnectScrollbar(*this); }
void CBulletButton::OnBulletButtonClicked(float value) { m_Scrollbar->Set(value); }
void CBulletButton::ScrollbalSpriteUpdate(float value) {
    const int lit = value >= 1 ? 2 : value >= 0.5f && value <= 0.6f ? 1 : value <= 0.1f ? 0 : -1;
    if (lit < 0) return; // between two pages, the bullets stay as they are
    firstSlide->SetActive(lit == 0);
    SecondSlide->SetActive(lit == 1);
    thirdSlide->SetActive(lit == 2);
}

void CBulletToggle::Awake() {
    ConnectButtons(*this);
    for (const SliderScrollData& page : m_SliderButton) page.slider->SetActive(page.id == 0);
}
void CBulletToggle::Start() { ConnectScrollbar(*this); }
void CBulletToggle::OnBulletButtonClicked(float value) { m_Scrollbar->Set(value); }
void CBulletToggle::ScrollbalSpriteUpdate(float value) {
    if (m_SliderButton.empty()) return;
    value = std::max(m_SliderButton.front().min, std::min(value, m_SliderButton.back().max));
    for (const SliderScrollData& page : m_SliderButton) page.slider->SetActive(page.min <= value && value <= page.max);
}

void CSwipeController::UpdateSwipe() {
    if (Pointer::WasPressed()) {
        m_vStartSwipePosition = Vec3(Pointer::Pixel(), 0);
        DebugUtils::Log(fmt::format("Start Position ({:.2f}, {:.2f}, 0.00)", m_vStartSwipePosition.x, m_vStartSwipePosition.y));
        m_doSwipeOnce = true;
    }
    if (!Pointer::WasReleased() || !m_doSwipeOnce) return;
    m_doSwipeOnce = false;
    m_vEndSwipePosition = Vec3(Pointer::Pixel(), 0);
    const Vec3 way = m_vEndSwipePosition - m_vStartSwipePosition;
    m_fSwipeAngle = std::atan2(way.y, way.x) * 57.29578f;
    if (m_fSwipeAngle < 0) m_fSwipeAngle += 360;
    m_vDirectionalSwipe = Normalised({way.x, 0, way.y});
    DebugUtils::Log(fmt::format("Direction ({:.2f}, 0.00, {:.2f})", m_vDirectionalSwipe.x, m_vDirectionalSwipe.z));
    DebugUtils::Log(fmt::format("SwipeAngle {:.2f}", m_fSwipeAngle));
}

void SafeArea::SetElementsInsideSafeArea() {
    safeArea = Device::SafeArea();
    const Vec2 screen = Device::ScreenSize();
    const auto rectTransform = Object().Get<Rectangle>();
    if (!rectTransform || screen.x <= 0 || screen.y <= 0) return;
    minAnchor = Vec2(safeArea.X, safeArea.Y) / screen;
    maxAnchor = Vec2(safeArea.X + safeArea.Width, safeArea.Y + safeArea.Height) / screen;
    rectTransform->AnchorMin = minAnchor;
    rectTransform->AnchorMax = maxAnchor;
}

DESCRIBE(CBulletButton, m_SliderButton, m_Scrollbar, firstSlide, SecondSlide, thirdSlide)
DESCRIBE(CBulletToggle, m_SliderButton, m_Scrollbar)
DESCRIBE(ScrollContent, m_Background, m_OverlayImage)
DESCRIBE(CSwipeController)
DESCRIBE(SafeArea)
