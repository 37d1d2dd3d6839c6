/*
 * Draws the coach's card with its texts, faces, ring and hand, and runs what follows when the user
 * goes on. The static functions work on the one `Instance` that `Awake` sets. `ShowText` fills the
 * card and keeps the continuation until `OnGoOnClicked` takes it. `Highlight` and
 * `DemonstrateSwipe` only choose a target or the swipe; `UpdateHighlight` turns that choice into
 * positions, at once for a highlight and again in each `Update`, so the ring follows a control
 * that moves.
 */
#include "modes/LessonCard.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;

// A new text also removes the ring and stops the swipe, so call `Highlight` or `DemonstrateSwipe`
// after this, not before.
void LessonCard::ShowText(std::string text, Face face, std::function<void()> goOn, std::string button) {
    if (!Instance) return;
    WriteText(Instance->m_Text, text);
    Show(Instance->m_NeutralExpression, face == Face::Neutral);
    Show(Instance->m_HappyExpression, face == Face::Happy);
    Show(Instance->m_AngryExpression, face == Face::Angry);
    Show(Instance->m_GoOnButton, static_cast<bool>(goOn));
    WriteText(Instance->m_GoOnText, button);
    Instance->OnContinue = std::move(goOn);
    Show(Instance->m_Card, true);
    Highlight({});
}
void LessonCard::Highlight(const Ref<SceneObject>& control) {
    if (!Instance) return;
    Instance->Target = control;
    Instance->IsDemonstratingSwipe = false;
    Instance->UpdateHighlight();
}
void LessonCard::DemonstrateSwipe() {
    // `Highlight` clears the swipe flag, so the flag has to be set after this call.
    Highlight({});
    if (Instance) Instance->IsDemonstratingSwipe = true;
}
void LessonCard::Hide() {
    if (!Instance) return;
    Highlight({});
    Instance->OnContinue = {};
    Show(Instance->m_Card, false);
}
void LessonCard::OnGoOnClicked() {
    MenuSounds::PlayClick();
    // `Hide` clears `OnContinue`, so the function is taken out first. It runs last because it may
    // show the next text, which a later `Hide` would close again.
    const auto goOn = std::exchange(OnContinue, {});
    Hide();
    if (goOn) goOn();
}
void LessonCard::OnSkipClicked() {
    MenuSounds::PlayClick();
    CGameModuleHandler::Instance()->skipTutorial();
}

// Uses real time for its animations, because the game may be paused during a lesson.
void LessonCard::Update() {
    const auto game = CGameFSM::S_FSM;
    const bool isPlaying = game && !CGameSettings::m_userPlayedTutorial && CurrentMode().IsTutorial &&
                           game->IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE);
    if (m_SkipButton && m_SkipButton->IsActive() != isPlaying) m_SkipButton->SetActive(isPlaying);
    UpdateHighlight();
}
void LessonCard::UpdateHighlight() {
    // An inactive target loses its ring but stays stored, so the ring returns when the control
    // becomes active again.
    const auto place = Target && Target->IsActiveInScene() ? Target->Get<Rectangle>() : Ref<Rectangle>();
    // The remainder keeps the number small, because a float that counts seconds for long becomes
    // too coarse for a smooth movement.
    const float now = static_cast<float>(std::fmod(Time::RealNow(), 60));
    Show(m_Ring, bool(place));
    Show(m_Hand, place || IsDemonstratingSwipe);
    if (!m_Ring || !m_Hand) return;
    const auto page = Object().Get<Rectangle>();
    if (place) {
        const float unit = Canvas::ScreenScale(), pulse = 0.5f + 0.5f * std::sin(now * 6);
        const Rect target = place->ScreenArea();
        m_Ring->Place = page->ScreenToLocal({target.X + target.Width / 2, target.Y + target.Height / 2});
        // `pulse` runs from 0 to 1, so the ring is 24 to 48 units larger than the control. A
        // control 200 pixels wide at a screen scale of 2 gets a ring 124 to 148 units wide.
        m_Ring->Size = Vec2(target.Width, target.Height) / unit + 24.0f + 24 * pulse;
        if (const auto ring = m_Ring->Object().Get<Picture>()) ring->Radius = std::min(m_Ring->Size.x, m_Ring->Size.y) / 2;
        m_Hand->Place = m_Ring->Place + Vec2(0, m_Ring->Size.y / 2 + 46 + 16 * pulse);
    } else if (IsDemonstratingSwipe) {
        // A swipe lasts one second, then the hand rests for 0.4 seconds. After half a second it is
        // at (-125, -27.5).
        const float part = std::min(1.0f, std::fmod(now, 1.4f));
        m_Hand->Place = {-250 * part, 60 - 175 * part};
    }
}

DESCRIBE(LessonCard, m_Card, m_NeutralExpression, m_HappyExpression, m_AngryExpression, m_GoOnButton, m_SkipButton, m_Text,
         m_GoOnText, m_Ring, m_Hand)
DESCRIBE_ACTIONS(LessonCard, OnGoOnClicked, OnSkipClicked)
