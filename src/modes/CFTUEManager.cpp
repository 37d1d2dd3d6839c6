/*
 * Tracks the introduction for new users as a stage, a state within it and the progress of that
 * state. CheckFTUEStatus opens the next stage and CompleteFTUE closes the current one, while the
 * show and skip methods step through the states in between. Only the stage is passed on to the
 * user profile; the other two values stay in this object.
 */
#include "modes/CFTUEManager.h"
#include "foundation/DebugUtils.h"
#include "loading/CUserProfileJW.h"
#include "platform/core/Describe.h"

void CFTUEManager::Set(eFTUEStatus status, eFTUEState state, eFTUEStateStatus stateStatus) {
    m_Status = status;
    m_State = state;
    m_StateStatus = stateStatus;
}
void CFTUEManager::SetFTUEStart() {
    DebugUtils::Log("SetFTUEStart");
    Set(eFTUEStatus::Start, eFTUEState::FTUEStart, eFTUEStateStatus::Start);
    CUserProfileJW::Instance().SetFTUEStatus(m_Status, true);
}
void CFTUEManager::CheckFTUEStatus() {
    // Indexed by the current stage, each entry being the first state of the stage after it: stage
    // 0 leads to stage 1 and SplashStart. The order has to match eFTUEStatus.
    static constexpr std::array<eFTUEState, 6> next{
        eFTUEState::SplashStart,           eFTUEState::BattingStart,           eFTUEState::BowlingStart,
        eFTUEState::QuickMatchResultStart, eFTUEState::MainMenuWorldTourStart, eFTUEState::ResultStart};
    const auto stage = static_cast<size_t>(m_Status);
    // Stages beyond the table have no successor and are left as they are.
    if (stage >= next.size()) return;
    Set(static_cast<eFTUEStatus>(stage + 1), next[stage], eFTUEStateStatus::Start);
    CUserProfileJW::Instance().SetFTUEStatus(m_Status, true);
}
void CFTUEManager::CompleteFTUE() {
    static constexpr std::array<eFTUEState, 5> last{eFTUEState::SplashEnd, eFTUEState::BattingEnd, eFTUEState::BowlingEnd,
                                                    eFTUEState::QuickMatchResultEnd, eFTUEState::MainMenuWorldTourEnd};
    if (m_Status == eFTUEStatus::ResultPageDetails) {
        m_Status = eFTUEStatus::Complete;
        CUserProfileJW::Instance().SetFTUEStatus(m_Status, true);
    } else if (m_Status != eFTUEStatus::Start && m_Status != eFTUEStatus::Complete) {
        // `last` begins with stage 1, hence the minus one. Start is excluded above because it has
        // no closing state.
        m_State = last[static_cast<size_t>(m_Status) - 1];
        m_StateStatus = eFTUEStateStatus::Complete;
        // The profile already receives the following stage here, while m_Status keeps the current
        // one.
        if (m_Status == eFTUEStatus::MainMenuWorldCupMatch)
            CUserProfileJW::Instance().SetFTUEStatus(eFTUEStatus::ResultPageDetails, true);
    }
}
void CFTUEManager::EventRaiseForShow() {
    // Relies on the states being numbered in the order in which they are shown.
    m_State = static_cast<eFTUEState>(static_cast<int>(m_State) + 1);
    m_StateStatus = eFTUEStateStatus::Executing;
}
void CFTUEManager::SkipFTUESteps(int count) {
    m_State = static_cast<eFTUEState>(static_cast<int>(m_State) + count);
    m_StateStatus = eFTUEStateStatus::Complete;
}

DESCRIBE(CFTUEManager)
