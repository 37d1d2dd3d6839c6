/*
 * Offers static calls for reporting game events, so callers need no object of the class. The event
 * name comes first in each of them, which lets one call serve several events with the same
 * parameters. The argument types show what may be missing: a `Text` can be without a value, while
 * a plain string has to be supplied. The match id and mode helpers prepare values that callers can
 * pass to these calls.
 */
#pragma once

class AnalyticsEventParameters;
// A scoped enum declared this way is already a complete type with `int` beneath it, so it can be
// passed by value without its header. The parameter class above is used by reference only, for
// which a declaration is enough.
enum class CGameSettings_TeamIdMode;

// Builds the analytics events that several parts of the game send. An argument without a value is left out, but an empty text is
// sent.
class GenericAnalyticsEvents : public Behaviour {
public:
    using Text = std::optional<std::string>;
    using Mode = CGameSettings_TeamIdMode;
    // Set by `Awake`, so it refers to no component before that. The static event methods do not
    // depend on it.
    static Ref<GenericAnalyticsEvents> _instance;
    static int m_BIEventUserTeamId, m_BIEventOpponentTeamId; // the teams of the tournament match that is being set up

    static std::string GetGameModeNameForBIEvent(Mode mode);
    static void AddMatchId(AnalyticsEventParameters& values); // the id of the current match
    // The id of the current match in events that all modes send. It is empty in modes that do not report their matches in the
    // usual way (`ModeInfo::AddMatchToReport`).
    static std::string MatchIdForTossAndReviews();

    static void sessonStartAndEndEvent(const std::string& name, const std::string& coins, const std::string& cash,
                                       const std::string& userName, const std::string& loginType);
    // Use this overload when the mode is at hand as an enumerator. A string literal selects the
    // other one, because a scoped enum accepts neither texts nor plain numbers.
    static void EconomyBIeventsEntry(const std::string& name, Mode mode, const std::string& amount, const Text& matchId,
                                     const Text& source, const std::string& type, const std::string& typeDetail,
                                     const std::string& balance, bool isBalanceInCoins, const Text& tournamentId = {});
    static void EconomyBIeventsEntry(const std::string& name, const std::string& mode, const std::string& amount,
                                     const Text& matchId, const Text& source, const std::string& type,
                                     const std::string& typeDetail, const std::string& balance, bool isBalanceInCoins,
                                     const Text& tournamentId = {});
    // Callers without a fee pass no `feeName` and may leave the last three texts empty. Otherwise
    // `feeName` has to be a parameter key, not a label for display.
    static void TournamentsRelatedBIEvent(const std::string& name, const Text& tournamentId, const Text& playerTeam,
                                          const Text& opponentTeam, const Text& progress, const Text& feeKind,
                                          const Text& feeName, const std::string& amount, const std::string& coins,
                                          const std::string& cash);
    static void IAPBIEvents(const std::string& name, const Text& tournamentId, const Text& season, const Text& productId,
                            const Text& currency, const Text& cost);
    // `feeKind` is one of "entry", "reward" and "ads"; for an event without a fee, pass some other
    // text, such as an empty one.
    static void LiveChallangeEvent(const std::string& name, const Text& matchId, const Text& overs, const Text& playerTeam,
                                   const Text& opponentTeam, const Text& turningPoint, const std::string& feeKind,
                                   const Text& coinAmount, const Text& cashAmount, const Text& coins, const Text& cash);
    // The result may be left out, which suits events that are logged before the match has been
    // decided.
    static void SuperOverBIEvents(const std::string& name, const Text& matchId, const Text& battingControl,
                                  const Text& bowlingControl, const Text& role, const Text& playerTeam, const Text& opponentTeam,
                                  const Text& overs, const Text& stadium, const Text& daytime, const Text& pitchType,
                                  const Text& commentary, const Text& result = {});
    static void AcademyEvent(const std::string& name, const Text& matchId, const Text& season, const Text& serial,
                             const Text& resetFeeCoins, const Text& resetFeeCash, const Text& retryByAd, const Text& rewardCoins,
                             const Text& rewardCash, const Text& coins, const Text& cash);
    static void TutorialEvent(const std::string& name, const Text& userName, const Text& step);
    // No argument can be absent, so a caller that holds an optional text must first decide what to
    // send in its place.
    static void TossBIEvent(const std::string& name, const std::string& matchId, const std::string& tossResult,
                            const std::string& role, const std::string& mode);
    // Mind the order: the fees are coins, then cash, but the balances are cash, then coins.
    // Swapping them compiles and reports each balance in the wrong currency.
    static void ZRTValutBIEvents(const std::string& name, const Text& season, const Text& matchId, const Text& serial,
                                 const Text& feeCoins, const Text& feeCash, const Text& cash, const Text& coins,
                                 const Text& realMoneyFee, bool isAccessFee, const Text& duration = {});
    static void rewardAdsEvent(const std::string& name, const Text& type, const Text& typeDetail);
    static void rateUSEvents(const std::string& name, const Text& origin, const Text& stars, const Text& review,
                             const Text& deviceMemory);

protected:
    // If several components of this class awake, the last one is kept.
    void Awake() override { _instance = this; }
};
