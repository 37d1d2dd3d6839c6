/*
 * Turns the arguments of a game event into keyed parameters and passes them with the event name to
 * `AnalyticsController::LogEvents`. Events with fixed texts or branches build their parameter set
 * themselves, while those made up of optional texts alone go through `Send`. Each event method
 * logs exactly one event per call and keeps nothing afterwards, so the order of calls does not
 * matter here. The helpers for mode names and match ids read the mode data and log nothing.
 * Amounts and balances arrive as text and are passed on without parsing or range checks.
 */
#include "services/GenericAnalyticsEvents.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "platform/core/Describe.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

using P = AnalyticsParameters;

Ref<GenericAnalyticsEvents> GenericAnalyticsEvents::_instance;
// Both team ids have a value from program start, so a reader that comes before any assignment gets
// these numbers and not zero. The event methods below do not read them: teams reach those methods
// as text arguments.
int GenericAnalyticsEvents::m_BIEventUserTeamId = 40009;
int GenericAnalyticsEvents::m_BIEventOpponentTeamId = 40011;

namespace {
using Text = std::optional<std::string>;
// An initializer list cannot skip an entry, so a missing text becomes a default-constructed value
// under its key. Dereferencing the empty optional instead would be undefined behaviour.
AnalyticsParameterValue Given(const Text& text) { return text ? AnalyticsParameterValue(*text) : AnalyticsParameterValue(); }
// Takes pointers because the elements of an initializer list are copied, and this way no text is
// copied just to build the list. The pointers are read only inside the loop and must not be null,
// as they are dereferenced without a check. Callers pass the addresses of their own parameters,
// which outlive the call.
void Send(const std::string& name, std::initializer_list<std::pair<const char*, const Text*>> given) {
    AnalyticsEventParameters values;
    for (const auto& [key, value] : given) values.AddIfPresent(key, *value);
    // The event is logged even if no value was present, so the name alone still reaches the
    // controller.
    AnalyticsController::LogEvents(name, values);
}
} // namespace

// The name comes from the mode's info record and not from the enumerator, so renaming an
// enumerator does not change the reports. `DefaultMode` gets no special treatment here; the
// economy event filters it out before calling.
std::string GenericAnalyticsEvents::GetGameModeNameForBIEvent(Mode mode) { return ModeInfoOf(mode).NameInReports; }
// Adds the id without looking at `AddMatchToReport`, unlike `MatchIdForTossAndReviews`. Choose
// between the two by whether the event must respect that setting.
void GenericAnalyticsEvents::AddMatchId(AnalyticsEventParameters& values) {
    values.Add(P::Param_Match_Id, CurrentMode().CurrentMatchId());
}
std::string GenericAnalyticsEvents::MatchIdForTossAndReviews() {
    // The result is a text and not an empty optional. Passed on as a `Text` argument it therefore
    // counts as present, and the match id key is sent with an empty value.
    return CurrentMode().AddMatchToReport ? CurrentMode().CurrentMatchId() : "";
}

// All four values are plain texts, so the event carries the same four keys on every call, even
// when a text is empty.
void GenericAnalyticsEvents::sessonStartAndEndEvent(const std::string& name, const std::string& coins, const std::string& cash,
                                                    const std::string& userName, const std::string& loginType) {
    AnalyticsController::LogEvents(name, {{P::Param_Balance_Gc, coins},
                                          {P::Param_Balance_Pc, cash},
                                          {P::Param_User_Name, userName},
                                          {P::Param_Login_Type, loginType}});
}
// Translates the mode and leaves the rest to the text overload. `DefaultMode` becomes an empty
// text, which that overload understands as "no mode", so the event then has no game mode key.
void GenericAnalyticsEvents::EconomyBIeventsEntry(const std::string& name, Mode mode, const std::string& amount,
                                                  const Text& matchId, const Text& source, const std::string& type,
                                                  const std::string& typeDetail, const std::string& balance,
                                                  bool isBalanceInCoins, const Text& tournamentId) {
    // Both branches of the conditional give a `std::string`, and a string does not convert to a
    // scoped enum. The call therefore goes to the overload below and not back into this one.
    EconomyBIeventsEntry(name, mode == Mode::DefaultMode ? "" : GetGameModeNameForBIEvent(mode), amount, matchId, source, type,
                         typeDetail, balance, isBalanceInCoins, tournamentId);
}
void GenericAnalyticsEvents::EconomyBIeventsEntry(const std::string& name, const std::string& mode, const std::string& amount,
                                                  const Text& matchId, const Text& source, const std::string& type,
                                                  const std::string& typeDetail, const std::string& balance,
                                                  bool isBalanceInCoins, const Text& tournamentId) {
    // The source may be missing although it stands in the fixed list, hence `Given`. The match and
    // tournament ids are added separately, which lets them drop out completely.
    AnalyticsEventParameters values{{P::Param_Economy_Amount, amount},
                                    {P::Param_Economy_Source, Given(source)},
                                    {P::Param_Economy_Type, type},
                                    {P::Param_Economy_Type_Detail, typeDetail}};
    values.AddIfPresent(P::Param_Match_Id, matchId);
    // The mode is a plain string, so emptiness has to stand for absence. This differs from the
    // optional arguments, where an empty text is still sent.
    if (!mode.empty()) values.Add(P::Param_Current_Game_Mode, mode);
    // One event reports one balance, and the flag alone decides its currency. With "500" and
    // `true` the event holds `Param_Balance_Gc` = "500" and no `Param_Balance_Pc`; a wrong flag
    // would report coins as cash.
    values.Add(isBalanceInCoins ? P::Param_Balance_Gc : P::Param_Balance_Pc, balance);
    values.AddIfPresent(P::Param_Tournament_Id, tournamentId);
    AnalyticsController::LogEvents(name, values);
}
// The first four values are independent of each other, while the amount and the two balances
// depend on the fee and are sent or dropped as a group.
void GenericAnalyticsEvents::TournamentsRelatedBIEvent(const std::string& name, const Text& tournamentId, const Text& playerTeam,
                                                       const Text& opponentTeam, const Text& progress, const Text&,
                                                       const Text& feeName, const std::string& amount, const std::string& coins,
                                                       const std::string& cash) {
    AnalyticsEventParameters values;
    values.AddIfPresent(P::Param_Tournament_Id, tournamentId);
    values.AddIfPresent(P::Param_Tournament_ProgressState, progress);
    values.AddIfPresent(P::Param_Player_Team, playerTeam);
    values.AddIfPresent(P::Param_Opponent_Team, opponentTeam);
    // The text in `feeName` is itself the parameter key for the amount. If it is
    // `Param_Entry_Fee_Gc` and the amount is "100", the event gets that key with "100" plus both
    // balances. Without it, these three arguments are ignored, whatever they hold.
    if (feeName) {
        values.Add(*feeName, amount);
        values.Add(P::Param_Balance_Gc, coins);
        values.Add(P::Param_Balance_Pc, cash);
    }
    AnalyticsController::LogEvents(name, values);
}
void GenericAnalyticsEvents::IAPBIEvents(const std::string& name, const Text& tournamentId, const Text& season,
                                         const Text& productId, const Text& currency, const Text& cost) {
    Send(name, {{P::Param_Tournament_Id, &tournamentId},
                {P::Param_Season, &season},
                {P::Param_IAP_Sku_Id, &productId},
                {P::Param_IAP_Currency, &currency},
                {P::Param_IAP_Cost, &cost}});
}
// The same two amounts can be a fee or a reward, and `feeKind` decides under which keys they are
// reported. The comparison is exact, including upper and lower case.
void GenericAnalyticsEvents::LiveChallangeEvent(const std::string& name, const Text& matchId, const Text& overs,
                                                const Text& playerTeam, const Text& opponentTeam, const Text& turningPoint,
                                                const std::string& feeKind, const Text& coinAmount, const Text& cashAmount,
                                                const Text& coins, const Text& cash) {
    AnalyticsEventParameters values;
    values.AddIfPresent(P::Param_Match_Id, matchId);
    values.AddIfPresent(P::Param_Selected_Overs, overs);
    values.AddIfPresent(P::Param_Player_Team, playerTeam);
    values.AddIfPresent(P::Param_Opponent_Team, opponentTeam);
    values.AddIfPresent(P::Param_Turning_Point_Type, turningPoint);
    // With "entry", a coin amount of "50" and no cash amount, only `Param_Entry_Fee_Gc` = "50" is
    // added; with "reward" it would be `Param_Reward_Gc`. With "ads" both amounts are ignored and
    // a constant "1" is sent. Another kind adds no fee or reward.
    if (feeKind == "entry") {
        values.AddIfPresent(P::Param_Entry_Fee_Gc, coinAmount);
        values.AddIfPresent(P::Param_Entry_Fee_Pc, cashAmount);
    } else if (feeKind == "reward") {
        values.AddIfPresent(P::Param_Reward_Gc, coinAmount);
        values.AddIfPresent(P::Param_Reward_Pc, cashAmount);
    } else if (feeKind == "ads")
        values.Add(P::Param_Entry_Fee_Ad, std::string("1"));
    // The balances stand outside the branches, so they are reported for every kind of fee,
    // including an unknown one.
    values.AddIfPresent(P::Param_Balance_Pc, cash);
    values.AddIfPresent(P::Param_Balance_Gc, coins);
    AnalyticsController::LogEvents(name, values);
}
// The arguments after the name share one type, so the compiler accepts two of them in the wrong
// order and the values end up under each other's keys. Check the order here when adding one.
void GenericAnalyticsEvents::SuperOverBIEvents(const std::string& name, const Text& matchId, const Text& battingControl,
                                               const Text& bowlingControl, const Text& role, const Text& playerTeam,
                                               const Text& opponentTeam, const Text& overs, const Text& stadium,
                                               const Text& daytime, const Text& pitchType, const Text& commentary,
                                               const Text& result) {
    Send(name, {{P::Param_Match_Id, &matchId},
                {P::Param_Batting_Control, &battingControl},
                {P::Param_Bowling_Control, &bowlingControl},
                {P::Param_Role, &role},
                {P::Param_Player_Team, &playerTeam},
                {P::Param_Opponent_Team, &opponentTeam},
                {P::Param_Selected_Overs, &overs},
                {P::Param_Stadium, &stadium},
                {P::Param_Daytime, &daytime},
                {P::Param_Pitch_Type, &pitchType},
                {P::Param_Commentary, &commentary},
                {P::Param_Match_Result, &result}});
}
// Reset fee, reward and balance are pairs with coins first and cash second. The advert retry is a
// text chosen by the caller, whereas the live challenge event sets its advert value itself.
void GenericAnalyticsEvents::AcademyEvent(const std::string& name, const Text& matchId, const Text& season, const Text& serial,
                                          const Text& resetFeeCoins, const Text& resetFeeCash, const Text& retryByAd,
                                          const Text& rewardCoins, const Text& rewardCash, const Text& coins, const Text& cash) {
    Send(name, {{P::Param_Match_Id, &matchId},
                {P::Param_Season, &season},
                {P::Param_Sr_No, &serial},
                {P::Param_Game_Reset_Fee_Gc, &resetFeeCoins},
                {P::Param_Game_Reset_Fee_Pc, &resetFeeCash},
                {P::Param_Retry_Fee_Ad, &retryByAd},
                {P::Param_Reward_Gc, &rewardCoins},
                {P::Param_Reward_Pc, &rewardCash},
                {P::Param_Balance_Gc, &coins},
                {P::Param_Balance_Pc, &cash}});
}
// With a user name and no step, the event holds the user name only.
void GenericAnalyticsEvents::TutorialEvent(const std::string& name, const Text& userName, const Text& step) {
    Send(name, {{P::Param_User_Name, &userName}, {P::Param_Step_Id, &step}});
}
// The toss result and the mode are put in lower case here, so "Heads" and "heads" count as one
// value in the reports. The role is passed on as given, so its spelling is up to the caller.
void GenericAnalyticsEvents::TossBIEvent(const std::string& name, const std::string& matchId, const std::string& tossResult,
                                         const std::string& role, const std::string& mode) {
    AnalyticsController::LogEvents(name, {{P::Param_Match_Id, matchId},
                                          {P::Param_Toss_Result, CUtilities::ToLower(tossResult)},
                                          {P::Param_Role, role},
                                          {P::Param_Current_Game_Mode, CUtilities::ToLower(mode)}});
}
void GenericAnalyticsEvents::ZRTValutBIEvents(const std::string& name, const Text& season, const Text& matchId,
                                              const Text& serial, const Text& feeCoins, const Text& feeCash, const Text& cash,
                                              const Text& coins, const Text& realMoneyFee, bool isAccessFee,
                                              const Text& duration) {
    // The flag moves the coin and cash fees together: `true` gives the access fee keys, `false`
    // the entry fee keys. The real money fee does not follow it and goes under
    // `Param_Access_Fee_Rm` in both cases.
    Send(name, {{P::Param_Season, &season},
                {P::Param_Match_Id, &matchId},
                {P::Param_Sr_No, &serial},
                {isAccessFee ? P::Param_Access_Fee_Gc : P::Param_Entry_Fee_Gc, &feeCoins},
                {isAccessFee ? P::Param_Access_Fee_Pc : P::Param_Entry_Fee_Pc, &feeCash},
                {P::Param_Balance_Pc, &cash},
                {P::Param_Balance_Gc, &coins},
                {P::Param_Access_Fee_Rm, &realMoneyFee},
                {P::Param_Game_Duration, &duration}});
}
// Uses the same type keys as the economy events, but carries no amount and no balance.
void GenericAnalyticsEvents::rewardAdsEvent(const std::string& name, const Text& type, const Text& typeDetail) {
    Send(name, {{P::Param_Economy_Type, &type}, {P::Param_Economy_Type_Detail, &typeDetail}});
}
// A player who gives stars but no review produces an event without the review key, provided that
// the caller passes no value; an empty review text would be sent.
void GenericAnalyticsEvents::rateUSEvents(const std::string& name, const Text& origin, const Text& stars, const Text& review,
                                          const Text& deviceMemory) {
    Send(
        name,
        {{P::Param_Origin, &origin}, {P::Param_Stars, &stars}, {P::Param_Review, &review}, {P::Param_Device_Ram, &deviceMemory}});
}

DESCRIBE(GenericAnalyticsEvents)
