#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CQBTeam.h"
#include "data/SerializedSave.h"
#include "fielding/CCustomFieldingPage.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/GachaPacks.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match/WholeMatch.h"
#include "menus/CMainMenu.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "multiplayer/SimulatedNetwork.h"
#include "platform/accounts/Accounts.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlayfabManager.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

#include <SDL.h>
#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
#include <sstream>

namespace {
using State = CGameState_StateEvents;

// A user who taps at random, in every mode, sometimes with two fingers. He presses the back key, hides the game, perhaps for
// hours, changes the size of its window, closes and restarts it. His payments are sometimes refused or answered late. After each
// step the test looks for anything that is wrong. MINUTES=60 SEED=7 build/tests --gtest_filter='*RandomTaps.*/0' plays for an
// hour of game time.
class RandomTaps : public WholeMatch, public testing::WithParamInterface<int> {
protected:
    Random Chance{1};
    std::vector<std::string> Trail;     // what he has done; TRAIL=1 prints it at once
    std::map<std::string, int> Presses; // how often he has pressed each button: the others attract him more
    // Names or texts of the buttons that he wants to press, the most wanted last. They lead into the mode that he has chosen.
    std::vector<std::string> Wishes;
    bool IsOpponentOnline = false;
    float Minute = 0;
    std::map<std::string, float> SecondsPlayed; // by mode

    void SetUp() override { GameTest::SetUp(); } // each run of the game is a process of its own

    void Note(const std::string& what) {
        if (std::getenv("TRAIL")) std::cout << fmt::format("@ {:.2f} {}", Minute, what) << std::endl;
        Trail.push_back(what);
    }

    // --- What he does

    struct Target {
        Vec2 Position;
        std::string Path, Text;
    };
    static std::string PathOf(const SceneObject& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name : object.Name;
    }
    static std::vector<Target> FindTargets() {
        std::vector<Target> targets;
        for (const auto& widget : FindAllInScenes<Touchable>(Search::Active)) {
            const auto rectangle = widget->Object().Get<Rectangle>();
            if (!rectangle || !widget->CanBeUsed() || widget.As<ScrollView>()) continue;
            const Rect area = rectangle->ScreenArea();
            const Vec2 middle(area.X + area.Width / 2, area.Y + area.Height / 2);
            const auto touched = TouchedElementAt(middle);
            if (!touched || touched->InParents<Touchable>() != widget) continue;
            std::string text;
            for (const auto& label : widget->Object().InChildren<Label>(Search::Active))
                if (text.empty()) text = label->Text;
            targets.push_back({middle, PathOf(widget->Object()), text});
        }
        return targets;
    }
    static std::string DescriptionOf(const Target& target) { return target.Path + " \"" + target.Text + "\""; }
    // The wish that a button fulfils: the higher, the nearer it leads to the mode. -1: none.
    std::ptrdiff_t WishOf(const Target& target) const {
        if (!Trail.empty() && Trail.back() == DescriptionOf(target)) return -1; // it has just been pressed
        const bool isOfMenu = target.Path.starts_with("Main menu/");            // many of its texts are those of other pages, too
        for (auto wish = std::ssize(Wishes) - 1; wish >= 0; --wish)
            if (const std::string& name = Wishes[static_cast<size_t>(wish)];
                (target.Text == name && !isOfMenu) || target.Path.ends_with("/" + name))
                return wish;
        return -1;
    }
    float Appeal(const Target& target) {
        static const std::map<std::string, float> taste{{"Header/", 0.1f},
                                                        {"Shop/", 0.05f},
                                                        {"Settings", 0.05f},
                                                        {"Pause button", 0.05f},
                                                        {"Pause/Panel/", 0.3f},
                                                        {"Resume", 20},
                                                        {"Quit/Panel/Yes", 0.5f},
                                                        {"Survey", 0},
                                                        {"/Play", 6},
                                                        {"/Next", 3},
                                                        {"/Skip", 3},
                                                        {"Main menu/Eleven", 0.1f},
                                                        {"/Home", 0.1f},
                                                        {"/Back", 0.5f}};
        float appeal = 1 / std::sqrt(1.0f + static_cast<float>(Presses[target.Path]));
        for (const auto& [part, factor] : taste)
            if (target.Path.find(part) != std::string::npos) appeal *= factor;
        return appeal;
    }
    void Tap(const Target& target) {
        ++Presses[target.Path];
        Note(DescriptionOf(target));
        std::vector<Vec2> fingers{target.Position};
        if (Chance.Between(0, 10) == 0) {
            const auto targets = FindTargets();
            const Target& second = targets[static_cast<size_t>(Chance.Between(0, static_cast<int>(targets.size())))];
            Note("and " + DescriptionOf(second));
            fingers.push_back(second.Position);
        }
        const auto send = [&](TouchEvent::Phase phase) {
            for (size_t i = 0; i < fingers.size(); ++i) QueueTouch({phase, static_cast<int>(i), fingers[i]});
        };
        send(TouchEvent::Phase::Pressed);
        Pass(0.03f);
        send(TouchEvent::Phase::Released);
        if (Chance.Between(0, 50) == 0) PressBackKey(); // in the same frame
    }
    void TapSomething() {
        const auto targets = FindTargets();
        if (targets.empty()) return;
        const auto best = std::ranges::max_element(targets, {}, [this](const Target& target) { return WishOf(target); });
        if (WishOf(*best) >= 0 && Chance.Between(0, 3) > 0) return Tap(*best);
        if (!IsInMatch() && WishOf(*best) < 0 && Chance.Between(0, 8) == 0) // the way is another one
            for (const Target& target : targets)
                if (target.Path.ends_with("/Back") || target.Path.ends_with("/Home")) return Tap(target);
        std::vector<float> appeals;
        for (const Target& target : targets) appeals.push_back(Appeal(target));
        float lot = Chance.Between(0.0f, std::accumulate(appeals.begin(), appeals.end(), 0.5f)); // or he waits
        for (size_t i = 0; i < targets.size(); ++i)
            if ((lot -= appeals[i]) <= 0) return Tap(targets[i]);
    }
    void DragAnywhere() {
        const auto anywhere = [&] { return Vec2(Chance.Between(0.0f, 1.0f), Chance.Between(0.0f, 1.0f)) * Device::ScreenSize(); };
        Note("drags");
        QueueTouch({TouchEvent::Phase::Pressed, 0, anywhere()});
        Pass(0.05f);
        QueueTouch({TouchEvent::Phase::Moved, 0, anywhere()});
        Pass(0.05f);
        QueueTouch({TouchEvent::Phase::Released, 0, anywhere()});
    }
    void PressBackKey() {
        Note("back key");
        QueueKey("escape", true);
        Pass(0.02f);
        QueueKey("escape", false);
    }
    void HideGame() {
        Note("hides the game");
        Engine::NotifyAppPaused(true);
        Pass(Chance.Between(0.0f, 1.0f));
        Engine::NotifyAppPaused(false);
    }
    void ResizeWindow() {
        Note("changes the size of the window");
        Options options = Application::Arguments();
        options.Height = 720;
        options.Width = std::array{960, 1280, 1560}[static_cast<size_t>(Chance.Between(0, 3))];
        Application::SetArguments(options);
    }
    static constexpr const char* HasSleptKey = "HasSlept";
    void Sleep() {
        Note("sleeps");
        Preferences::Set(HasSleptKey, true);
        Engine::NotifyAppPaused(true);
        const char* clock = "CRICKET_CLOCK_AHEAD";
        setenv(clock, std::to_string(std::atoll(std::getenv(clock)) + Chance.Between(1, 20) * 3600).c_str(), true);
        Engine::NotifyAppPaused(false);
    }
    bool AreAnswersLost = false;
    void ChangeService() { // how the backend answers from now on
        ServiceRequestQueue::AreResponsesDelayed = Chance.Between(0, 4) == 0;
        const int fault = Chance.Between(0, 8); // 0 and 1: payments are refused; 2: their answers are lost
        SimulatedBackendFault = [fault](std::string_view request) -> std::optional<std::string> {
            if (fault > 2 || (request != "ChangeCurrency" && request != "Buy")) return std::nullopt;
            return fault == 2 ? "ResponseLost" : "NoRoom";
        };
        AreAnswersLost = fault == 2;
        Note(ServiceRequestQueue::AreResponsesDelayed ? "answers are late"
             : fault < 2                              ? "payments are refused"
             : fault == 2                             ? "answers to payments are lost"
                                                      : "the service works");
    }
    void UseWorkingService() {
        ServiceRequestQueue::AreResponsesDelayed = AreAnswersLost = false;
        SimulatedBackendFault = nullptr;
    }
    void ChooseMode() {
        static const std::vector<std::vector<std::string>> ways{
            {"Quick"},
            {"Cups", "Tournament", "NEXT MATCH"},
            {"Cups", "Twenty", "NEXT MATCH"},
            {"Cups", "League", "NEXT MATCH"},
            {"Cups", "WorldCup", "Enter", "PAY", "CONTINUE"},
            {"Cups", "Tournament", "ONLY BATTING", "BAT"},
            {"Careers", "Career", "C1M5"},
            {"Careers", "Career", "C1M8"},
            {"Careers", "Test"},
            {"Careers", "Academy"},
            {"Careers", "Vault", "UNLOCK"},
            {"Careers", "Online", "ONE AGAINST ONE", "FIND OPPONENT", "GET READY"},
            {"Today", "SuperOver", "YOUR OWN TIE"},
            {"Today", "SuperOver", "FLASHBACK"},
            {"Today", "Live"},
            {"Today", "Day"},
            {"Today", "Nets", "BAT", "BOWL"},
            {"Open"}};
        const auto online = std::ranges::find_if(ways, [](const auto& way) { return way.size() > 1 && way[1] == "Online"; });
        const auto& way =
            IsOpponentOnline ? *online : ways[static_cast<size_t>(Chance.Between(0, static_cast<int>(ways.size())))];
        Wishes = {"COLLECT", "YES", "HEADS", "NEXT", "PLAY", "GO ON"};
        Wishes.insert(Wishes.end(), way.begin(), way.end());
        Note("wants " + way[way.size() > 1]);
    }
    bool IsInMatch() const {
        return Game->IsCurrentState(State::GAMEPLAY_STATE) || Game->IsCurrentState(State::NETS_GAMEPLEY_STATE);
    }
    // The game goes on, and the user plays the balls that are due.
    void Pass(float seconds) {
        static int frame = 0;
        for (const int end = frame + std::max(1, static_cast<int>(seconds * 60)); frame < end; ++frame) {
            AdvanceFrames(1);
            Minute += 1.0f / 3600;
            if (IsInMatch() && (S::IsMatchCompleted || IsScriptedGoalDecided())) Finished.insert(S::GetMatchFileName());
            if (!IsInMatch() || AIControl::PlaysBothSides) continue;
            SecondsPlayed[NameOf(Game->CurrentGameMode)] += 1.0f / 60;
            if (IsBallDue() && Entered != S::GetMatchFileName()) CheckMatches(); // before the first ball changes the score
            if (Shown(Page::BATTING_CONTROL_PAGE)) Bat();
            CallRuns();
            const bool editsField = !FindAllInScenes<CCustomFieldingPage>(Search::Active).empty(); // nobody can bowl meanwhile
            if (frame % 60 || !Shown(Page::BOWLING_CONTROL_PAGE) || editsField) continue;
            Bowl();
        }
    }
    // The next ball is the last one of the innings; in a test match, the next wicket. In the last innings, one run wins the
    // match, or it is lost.
    void ShortenInnings() {
        using enum CGameSettings_EMatchInnings;
        const auto batting = Score->BattingSide(), fielding = Score->BowlingSide();
        const bool isTest = CurrentMode().IsTestMatch;
        if (isTest)
            batting->m_TotalWickets = 9;
        else
            fielding->m_BallsBowled = static_cast<int16_t>(Overs::MaxBallsPerInnings() - 1);
        Note("shortens the innings");
        if (S::ECurrentInning == (isTest ? FourthInning : SecondInning)) {
            batting->m_TotalScore = fielding->m_TotalScore;
            if (Chance.Between(0, 2) == 0) fielding->m_TotalScore += 20;
        }
        CGameModuleHandler::Instance()->SavingLogic();
        if (const auto match = Waiting.find(S::GetMatchFileName()); match != Waiting.end()) match->second = CurrentScore();
    }
    void DoSomething() {
        if (Game->IsCurrentState(State::MULTIPLAYER_MATCH_MAKING_STATE) && Chance.Between(0, 10) > 0) return Pass(10);
        const int what = Chance.Between(0, 100);
        if (what < 75)
            TapSomething();
        else if (what < 80)
            DragAnywhere();
        else if (what < 84)
            PressBackKey();
        else if (what < 85)
            HideGame();
        else if (what < 86)
            ResizeWindow();
        else if (what < 87 && Chance.Between(0, 4) == 0)
            Sleep();
        else if (what < 90)
            ChangeService();
        else if (what < 94)
            UseWorkingService();
        else if (what < 97 && Game->IsCurrentState(State::GAMEPLAY_STATE) && IsBallDue() && !CurrentMode().IsPractice &&
                 !Game->IsMultiplayerOnlineGame())
            ShortenInnings();
        else
            Pass(Chance.Between(1.0f, 20.0f));
        Pass(Chance.Between(0, 3) == 0 ? 0.05f : Chance.Between(0.1f, 2.0f));
    }

    // --- What he looks for

    std::string Pages() const {
        std::string text = Game->CurrentState ? NameOf(Game->CurrentState->m_stateEvent) : "-";
        for (const auto& page : VQ_UIManager::Instance()->m_lstOfPages)
            if (page && page->Active) text += " " + NameOf(page->m_PageId);
        return text;
    }
    void Report(const std::string& fault) {
        static std::set<std::string> reported; // each fault once
        if (!reported.insert(fault).second) return;
        const size_t first = Trail.size() > 30 ? Trail.size() - 30 : 0;
        ADD_FAILURE() << fmt::format("minute {:.2f}, {}: {}\n    {}", Minute, Pages(), fault,
                                     fmt::join(Trail.begin() + static_cast<std::ptrdiff_t>(first), Trail.end(), "\n    "));
    }
    static bool IsHarmless(const std::string& error) { // most of these are about a service that answers late or refuses
        return std::ranges::any_of(std::array{"does not answer", "response is lost", "cannot be settled now", "NoRoom",
                                              "update m_Todaydate", "urchase", "transaction failed", "Failed Consumption",
                                              "Write Failed", "eyword", "GC clear", "Key not present"},
                                   [&](const char* part) { return error.find(part) != std::string::npos; });
    }
    void CheckLog() {
        static int caught = Log::CaughtExceptions;
        if (std::exchange(caught, Log::CaughtExceptions) != Log::CaughtExceptions) Report("an exception: " + LogLines.back());
        for (const auto& line : std::exchange(LogLines, {}))
            if (line.starts_with("error: ") && !IsHarmless(line)) Report(line);
    }
    void CheckMenu() {
        const auto isMenu = [&] {
            return Game->IsCurrentState(State::MAINMENU_STATE) && Shown(Page::MAIN_MENU_PAGE) &&
                   !CSceneLoadingHandler::Instance()->IsLeavingMatch();
        };
        const auto wrong = [&] {
            std::string text;
            static const std::set<Page> allowed{Page::MAIN_MENU_PAGE,
                                                Page::GENERIC_DB,
                                                Page::QUIT_GAME_POPUP,
                                                Page::DEBUG_PAGE,
                                                Page::SUPER_OVER_SELECTION_PAGE,
                                                Page::LIVE_CHALLENGE_PAGE,
                                                Page::MATCHOFTHEDAY_REWARD_CLAIMED_PAGE,
                                                Page::IAP_INSUFFICIENT_FUNDS_POPUP_PAGE};
            for (const auto& page : VQ_UIManager::Instance()->m_lstOfPages)
                if (page && page->Active && !allowed.contains(page->m_PageId)) text += " " + NameOf(page->m_PageId);
            if (Time::Scale() != 1) text += fmt::format(" time scale {}", Time::Scale());
            if (Game->PauseGame) text += " paused";
            if (AreSoundsMuted()) text += " muted";
            if (!SDL_IsScreenSaverEnabled()) text += " a screen that is kept awake";
            for (const auto& source : FindAllInScenes<AudioSource>(Search::Active))
                if (source->IsPlaying() && PathOf(source->Object()).find("/Music/") == std::string::npos)
                    text += " " + PathOf(source->Object());
            return text;
        };
        if (!isMenu() || wrong().empty()) return;
        for (int i = 0; i < 50 && isMenu() && !wrong().empty(); ++i) Pass(0.1f); // pages slide, and sounds fade
        if (isMenu() && !wrong().empty()) Report("in the menu there is" + wrong());
    }
    void CheckStandstill() {
        for (int i = 0; FindTargets().empty(); ++i) {
            Pass(0.5f);
            if (i == 12) UseWorkingService();
            if (i > 240) {
                Report("there is nothing to touch");
                throw std::runtime_error("stands still");
            }
        }
    }

    // --- What he has paid for

    // Money, and everything else that the account holds.
    struct Account {
        Amounts Money;
        std::map<std::string, std::string> Items; // names by instance
        std::string OpenedPack, Rest;
    };
    Account ReadAccount() {
        static Accounts accounts("sqlite3://" + Folder + "/backend.sqlite", Assets::AssetFolder() + "/backend",
                                 [](const auto&) {});
        Account account;
        const Belongings belongings = accounts.Inventory(PlayfabManager::PlayfabId);
        account.Money = belongings.Currencies;
        for (const OwnedItem& item : belongings.Items) account.Items[item.ItemInstanceId] = item.ItemId;
        account.OpenedPack = Preferences::Get("OpenedPack", "");
        account.Rest = WriteJson(belongings.Items) + account.OpenedPack + Preferences::Get("OpenMatches", "");
        for (const auto& [key, value] : accounts.UserData(PlayfabManager::PlayfabId, {})) account.Rest += key + value;
        return account;
    }
    Account LastAccount;
    std::optional<float> UnexplainedSince, DifferentSince; // minutes
    std::string Unexplained;
    float LastMinuteInMatch = -1;
    void CheckMoney() {
        const Account now = ReadAccount();
        bool hasGot = now.Rest != LastAccount.Rest || IsInMatch();
        for (const auto& [currency, amount] : LastAccount.Money) {
            const int paid = amount - now.Money.at(currency);
            hasGot |= paid < 0;
            if (paid > 0) {
                UnexplainedSince = Minute;
                Note(Unexplained = fmt::format("{} {} paid at {}", paid, currency, Pages()));
            }
        }
        // upgrades are saved on the device
        hasGot |= Unexplained.find("UPGRADE") != std::string::npos || Unexplained.find("TEAM_MANAGEMENT") != std::string::npos;
        if (hasGot) UnexplainedSince.reset();
        if (UnexplainedSince && Minute > *UnexplainedSince + 1)
            Report(Unexplained + ", and brought nothing"), UnexplainedSince.reset();
        // Grounds and voices are used up by a match, perhaps with a late answer, and packs by opening them.
        if (IsInMatch()) LastMinuteInMatch = Minute;
        if (Minute > LastMinuteInMatch + 0.5f && now.OpenedPack == LastAccount.OpenedPack && !HasGivenUp())
            for (const auto& [instance, item] : LastAccount.Items)
                if (!now.Items.contains(instance)) Report(item + " has gone");
        LastAccount = now;
        const bool isSame = now.Money.at("GC") == S::GetUserCurrency() && now.Money.at("PC") == S::GetUserPremiumCurrency();
        if (isSame || ServiceRequestQueue::AreResponsesDelayed || AreAnswersLost)
            DifferentSince.reset();
        else if (!DifferentSince)
            DifferentSince = Minute;
        else if (Minute > *DifferentSince + 0.5f)
            Report("the game shows another amount than the account has");
    }
    // Unfinished matches by the names of their saves, with their scores. A match that is only paid has a mark behind its name.
    static constexpr std::string_view NotBegun = " before its first ball";
    using Matches = std::map<std::string, std::string>;
    Matches Waiting;
    std::set<std::string> Finished;              // saves of matches that have ended
    std::string Entered;                         // save of the match that he plays
    static constexpr size_t ProgressLength = 20; // the part of a score's text that only ever rises
    static std::string ScoreOf(const CMatchDataVO& own, const CMatchDataVO& other, CGameSettings_EMatchInnings innings) {
        return fmt::format("innings {}, ball {:5}: {} {}/{}, {} {}/{}", static_cast<int>(innings),
                           own.m_BallsBowled + other.m_BallsBowled, own.m_TeamId, own.m_TotalScore, own.m_TotalWickets,
                           other.m_TeamId, other.m_TotalScore, other.m_TotalWickets);
    }
    std::string CurrentScore() const { return ScoreOf(*Score->m_UserMatchData, *Score->m_OpponentMatchData, S::ECurrentInning); }
    static Matches FindWaitingMatches() {
        Matches found;
        const auto addPaid = [&](const std::string& file, const std::string& key) {
            if (!key.empty() && S::GetPaidMatchSetup(key)) found[file + std::string(NotBegun)];
        };
        for (const auto* cup : Tournaments::AllCups())
            addPaid(S::GetFileNameFromTournamentMode(cup->Tournament), cup->MatchSetUpKey);
        for (const auto mode :
             {CGameFSM_EGameMode::QuickMatch, CGameFSM_EGameMode::TestMatch, CGameFSM_EGameMode::CustomSuperOver})
            addPaid(S::GetMatchFileNameFromGameMode(mode), ModeInfoOf(mode).MatchSetUpKey);
        std::istringstream lines(
            Preferences::Get("OpenMatches", S::GetMatchFileNameFromGameMode(CGameFSM_EGameMode::QuickMatch)));
        for (std::string line; std::getline(lines, line);)
            if (const std::string file = line.substr(0, line.find('\t')); SerializedSave::FileExist(file)) found[file];
        return found;
    }
    bool HasGivenUp() const { // one of his last taps was the answer that ends a match or a cup
        return std::any_of(Trail.end() - std::min<std::ptrdiff_t>(4, std::ssize(Trail)), Trail.end(), [](const std::string& tap) {
            return std::ranges::any_of(std::array{"NEW MATCH", "GIVE THE CUP UP", "START ANEW"},
                                       [&](const char* answer) { return tap.find(answer) != std::string::npos; });
        });
    }
    void ReadSavedScores() { // the last ball may have counted after he left
        for (auto& [file, score] : Waiting)
            if (const auto match = LoadUnfinishedMatch(file)) {
                const std::string saved =
                    ScoreOf(*match->m_UserMatchData, *match->m_OpponentMatchData, match->currentMatchInning);
                // before the first ball of an innings, the save still has the number of the last one
                if (saved.substr(0, ProgressLength) < score.substr(0, ProgressLength) && saved.substr(9) != score.substr(9))
                    Report(file + " was saved with " + saved + " instead of " + score);
                score = saved;
            }
    }
    static bool IsOfFormerDay(const std::string& save) { // such a match can no longer be played
        return Preferences::Get(HasSleptKey, false) && (save.starts_with("LiveChallenge") || save.starts_with("MatchOfTheDay"));
    }
    void CheckMatches() {
        const std::string file = S::GetMatchFileName();
        Matches now = FindWaitingMatches();
        for (const auto& [name, score] : Waiting) {
            const std::string save = name.substr(0, name.find(NotBegun));
            if (now.contains(name))
                now[name] = score;
            else if (!now.contains(save) && !Finished.contains(save) && !HasGivenUp() && !IsOfFormerDay(save))
                Report("the match " + name + " has gone: " + score);
        }
        Waiting = now;
        const bool hasLeft =
            Game->IsCurrentState(State::MAINMENU_STATE) || Game->IsCurrentState(State::ZRT_VAULT_CHALLENGE_SELECTION_STATE);
        if (hasLeft && !std::exchange(Entered, "").empty()) ReadSavedScores();
        if (!IsInMatch() || !IsBallDue() || !Score->m_UserMatchData || !Score->m_OpponentMatchData) return;
        const bool isFirstBall = std::exchange(Entered, file) != file;
        const std::string score = CurrentScore();
        const auto known = Waiting.find(file);
        if (Finished.erase(file) && known != Waiting.end()) known->second.clear(); // this is the next match
        if (known == Waiting.end()) return;
        // a test match that was left between two innings goes on with the next one
        const bool isNewInnings = CurrentMode().IsTestMatch && score.find("ball     0") != std::string::npos;
        if (isFirstBall && !known->second.empty() && !isNewInnings && known->second.substr(9) != score.substr(9))
            Report(file + " goes on with " + score + " instead of " + known->second);
        known->second = score;
    }
    std::string OwnTeam; // as the main menu names it
    bool WasInMenu = false;
    void CheckStore() { // whoever comes from the main menu buys cards for his own team
        if (Shown(Page::GACHA_PACKS_PAGE) && WasInMenu) {
            const auto team = TrainingCards::TrainedTeam();
            const std::string name = team ? CUtilities::ToUpper(team->TeamName()) : "nobody";
            if (name != OwnTeam) Report("the store sells cards for " + name + " instead of " + OwnTeam);
        }
        if (const auto menu = Shown(Page::MAIN_MENU_PAGE).As<CMainMenu>()) OwnTeam = menu->m_TeamName->Text;
        if (!Game->IsCurrentState(State::STORE_PAGE)) WasInMenu = Game->IsCurrentState(State::MAINMENU_STATE);
    }
    void LookAround() {
        CheckLog();
        CheckMoney();
        CheckMatches();
        CheckStore();
        CheckMenu();
        CheckStandstill();
        for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData})
            if (side && side->m_TotalWickets > 10) Report("more than ten wickets");
        if (S::GetUserCurrency() < 0 || S::GetUserPremiumCurrency() < 0) Report("debts");
    }
    static void UnlockCareerMatches() { // the career begins with drills, which would take him too long
        CMProgressData progress = CMProgressData::CreateForNewUser();
        for (int step = 1; step < 8; ++step) progress.chapters[0].matches.push_back({step, 0, Career::Status::Unlocked});
        S::SetCareermodeProgressData(WriteJson(progress));
        CCareerModeManager::Instance->InitializeProgressData();
    }
    void PlayOnce(bool isNewPlayer, float minutes) {
        Options options = Application::Arguments();
        options.HasRewardedAdverts = Chance.Between(0, 2) == 0;
        Application::SetArguments(options);
        SDL_VideoInit("dummy"); // remembers whether the screen is kept awake
        SDL_EnableScreenSaver();
        LaunchToMainMenu(isNewPlayer);
        Log::IsEnabled = true; // the game switches the log off, but this test needs its errors
        LogLines.clear();
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        SimulatedUser = SimulatedPlayer();
        if (isNewPlayer) UnlockCareerMatches();
        ReadJson(Preferences::Get("Waiting", "{}"), Waiting); // as the run before has left them
        ReadSavedScores();
        LastAccount = ReadAccount();
        try {
            for (float chosen = -10; Minute < minutes;) {
                if (Minute > chosen + 1 && Game->IsCurrentState(State::MAINMENU_STATE)) chosen = Minute, ChooseMode();
                if (Minute > chosen + 6) Wishes = {"Home", "Pause", "QUIT MATCH", "Yes"}; // he has had enough
                DoSomething();
                LookAround();
            }
        } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
        UseWorkingService();
        Pass(1);
        CheckMatches();
        Preferences::Set("Waiting", WriteJson(Waiting));
        FlushSaves();
        std::string played;
        for (const auto& [mode, seconds] : SecondsPlayed) played += fmt::format(" {} {:.1f}", mode, seconds / 60);
        std::cout << "played" << played << ", of " << Minute << " minutes" << std::endl;
    }
};

TEST_P(RandomTaps, FindNothingThatBreaks) {
    const char *minutes = std::getenv("MINUTES"), *seed = std::getenv("SEED");
    Chance = Random(static_cast<uint64_t>(GetParam() + (seed ? std::atoi(seed) : 0)));
    const float all = minutes ? std::strtof(minutes, nullptr) : 6;
    for (float played = 0, run = 0; played < all; played += run) {
        const bool isNewPlayer = played == 0;
        run = std::min(all - played, Chance.Between(1.0f, 20.0f));
        Chance = Random(static_cast<uint64_t>(Chance.Between(0, 1'000'000)));
        RunInKilledProcess([&] { PlayOnce(isNewPlayer, run); });
    }
}
INSTANTIATE_TEST_SUITE_P(Hands, RandomTaps, testing::Range(0, 4));

// Two such users play against each other. One of them closes his game earlier.
class RandomTapsOnTwoDevices : public RandomTaps, protected TwoProcesses {
protected:
    void SetUp() override {
        FolderOfBothDevices = std::filesystem::temp_directory_path() / ("cricket-taps-" + std::to_string(getpid()));
        std::filesystem::create_directories(FolderOfBothDevices);
        SimulatedNetwork::CreateSharedNetwork();
    }
    void TearDown() override {
        CopyLogs();
        std::filesystem::remove_all(FolderOfBothDevices);
    }
};
TEST_P(RandomTapsOnTwoDevices, FindNothingThatBreaks) {
    const char* minutes = std::getenv("MINUTES");
    const float all = minutes ? std::strtof(minutes, nullptr) : 8;
    for (const size_t device : {0, 1})
        Launch(device, [&] {
            GameTest::SetUp();
            SimulatedNetwork::Connect(Seed);
            Chance = Random(static_cast<uint64_t>((Seed + GetParam()) * 2) + device);
            IsOpponentOnline = true;
            PlayOnce(true, device ? all * Chance.Between(0.5f, 1.0f) : all);
            GameTest::TearDown();
        });
    for (const size_t device : {0, 1}) ExpectProcessEnd(device);
}
INSTANTIATE_TEST_SUITE_P(Hands, RandomTapsOnTwoDevices, testing::Range(0, 2));
} // namespace
