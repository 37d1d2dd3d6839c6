/*
 * Runs typed commands and buttons that change match settings, and shows the log. The window hands
 * a line to RunCommand, which splits it into words and calls the handler with the matching name;
 * the handlers read their argument with Parse. They mostly answer through the log, and the
 * constructor connects the log to Write, so these answers reach the console too. A stored
 * preference decides whether the window shows the console and whether it opens automatically.
 */
#include "devtools/tools/Console.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "liveops/CDataWDS.h"
#include "match/CGameModuleHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Engine.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"
#include "platform/tools/ToolWindows.h"
#include "scoring/CMatchScoreManager.h"
#include "services/NetworkManager.h"
#include <charconv>

namespace {
// The first argument of a command as a number; empty if the argument is missing or is no number.
template <class T> std::optional<T> Parse(const Console::CommandWords& words) {
    // words[0] is the command itself. The whole word must be a number that fits T: "12" gives 12,
    // but "12x" gives nothing, and so does "40000" for int16_t.
    T number{};
    if (words.size() < 2) return std::nullopt;
    const std::string& text = words[1];
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
std::string Argument(const Console::CommandWords& words) { return words.size() > 1 ? words[1] : ""; }
CDebugSettings& DebugSettings() { return *CDebugSettings::Instance; }

void LogDebugCategory(const Console::CommandWords& words) { DebugUtils::Log("debug ===>" + Argument(words)); }
// Needs the module handler, since the speed is written into its bowling data. Without it, or
// without a valid number, nothing changes.
void ForceBallSpeed(const Console::CommandWords& words) {
    const auto speed = Parse<int16_t>(words);
    const auto hub = CGameModuleHandler::Instance();
    if (!speed || !hub) return;
    DebugSettings().m_SpeedCheatOn = true;
    hub->BowlingData()->bowlingAttributes.Speed = *speed;
}
// A number sets the buff value, and the word "man" switches the buff for all modes on or off.
// Other arguments only log an error.
void ModifyBuff(const Console::CommandWords& words) {
    DebugUtils::Log(words[0] + Argument(words));
    if (const auto buff = Parse<int>(words)) {
        DebugSettings().m_buffValue = *buff;
        constexpr std::array lines{"Hey, it's Buff man! A guy in a costume that creates awareness of Buff.\n Buff added is ===>",
                                   "Are you ready to get BUFFED? \n Buff added is ===>",
                                   "This brown spot needs a little H2-oh, yeah! \n Buff added is ===>"};
        // The 3 must match the number of lines above.
        return DebugUtils::Log(lines[static_cast<size_t>(CUtilities::RandomIndex(3))] + std::to_string(*buff));
    }
    if (Argument(words) != "man") return DebugUtils::Log("Error adding Buff!!!");
    bool& isOn = DebugSettings().m_enableBuffInAllModes;
    isOn = !isOn;
    DebugUtils::Log(isOn ? "Buff on \n Buffman is thrusting in the direction of the problem! Oh, yeah!"
                         : "Buff off \n Buff Man! Can't breathe! Oh, no!");
}
void AddRuns(const Console::CommandWords& words) {
    DebugUtils::Log("addruns ===>" + Argument(words));
    const auto runs = Parse<int16_t>(words);
    const auto hub = CGameModuleHandler::Instance();
    // Negative runs are refused, but 0 is allowed and counts as a ball without runs. The match
    // data must exist before a ball can be recorded.
    if (!runs || *runs < 0 || !hub || !hub->m_matchdata) return DebugUtils::Log("addruns::Syntax error...!!!");
    // These settings describe an ordinary ball without a wicket. They must be in place before
    // SetCurrentBallData, which takes no arguments.
    CGameSettings::ScoreScored = *runs;
    CGameSettings::WicketType = CGameSettings::EWicketType::NOT_OUT;
    CGameSettings::m_EBallType = CGameSettings::EBallType::NORMAL_BALL;
    CGameFSM::S_FSM->MatchScoreManager->SetCurrentBallData();
    CGameSettings::ScoreScored = 0; // reset, so that the next ball does not add these runs again
    hub->UpdateScore();
}
void ChangeOver(const Console::CommandWords& words) {
    DebugUtils::Log("No of balls ===>" + Argument(words));
    const auto balls = Parse<int16_t>(words);
    // Checked before the settings change, so that a wrong input leaves the previous number of
    // balls in force.
    if (!balls || *balls < 1) return DebugUtils::Log("Syntax error...!!!");
    DebugSettings().m_bOneBallOver = true;
    DebugSettings().m_iNumberOfBall = *balls;
    DebugUtils::Log("No of balls ===>" + std::to_string(*balls));
}

// The console only works if this preference is 1. The preference is checked every ten seconds, and once it is 1, the console
// opens automatically.
constexpr const char* ConsoleEnabledPreference = "Pref_Console_enable";
// A missing preference counts as 0, so the console is off by default.
bool IsEnabled() { return Preferences::Get(ConsoleEnabledPreference, 0) == 1; }
// Limits the automatic opening to once in each run of the program, so that a console the user has
// closed stays closed.
bool WasConsoleOpened = false;

// The constant exists for its initialiser, which registers the callback when the program starts.
[[maybe_unused]] const bool IsConsoleAutoOpenRegistered = OnFramePhase(FramePhase::Input, 2, [](float) {
    constexpr double every = 10;
    // Set in the first call, so the first check comes ten seconds later and not at once.
    static double next = Time::RealNow() + every;
    if (WasConsoleOpened || Time::RealNow() < next) return;
    next = Time::RealNow() + every;
    if (!IsEnabled()) return;
    WasConsoleOpened = true;
    Tools::Open("Console");
});
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Console", [] {
    if (!IsEnabled()) {
        Tools::Text("The console is off.");
        // After a click the function goes on and draws the console in the same frame.
        if (!Tools::Button("enable")) return;
        Preferences::Set(ConsoleEnabledPreference, 1);
        // The window is already open, so the automatic opening is no longer needed.
        WasConsoleOpened = true;
    }
    static std::string line;
    auto& console = Console::Instance();
    // The exchange empties the input field and passes its old text to the command.
    if (Tools::TextField("command", line)) console.RunCommand(std::exchange(line, ""));
    for (const auto& command : console.Buttons) {
        if (Tools::Button(command.Label)) command.Handler();
        Tools::SameLine();
    }
    if (Tools::Button("help"))
        for (const auto& word : console.AvailableTextCommands) console.Write(word.Help);
    // Goes backwards, so that the newest line stands at the top.
    for (auto text = console.Output.rbegin(); text != console.Output.rend(); ++text) Tools::Text(*text);
});
} // namespace

Console& Console::Instance() {
    static Console console;
    return console;
}
// Runs once, at the first call of Instance. The handlers can hold `this`, because the single
// console stays until the program ends.
Console::Console() {
    AddTextCommand("debug",
                   "set debug category - \nALL = 0,\nUSER1 = 1\nUSER2= 2\nUSER3= 3\nUSER4=4\nCRITICAL= "
                   "5\nUSER5=6\nUSER6=7\nUSER7=8\nEVENTS=9\n"
                   "syntax: debug <number>",
                   LogDebugCategory);
    AddTextCommand("speed", "speed 60syntax - speed 60", ForceBallSpeed);
    AddTextCommand("buff",
                   "buff - This will enable modifying the buff given to the players. 'buff man' will enable buff in all "
                   "modes\nsyntax: Type 'buff 1' "
                   "to add a buff of 1. Type 'buffman' to enable buff in all modes",
                   ModifyBuff);
    AddTextCommand("addruns", "addruns - \nsyntax: addruns <number>", AddRuns);
    AddTextCommand("over",
                   "over - This is command used to change no of balls per inning. You can use any number for cheat.\nsyntax: "
                   "over 1. This will enable "
                   "cheat for one ball over.",
                   ChangeOver);
    AddButton("StartWDS", [this] {
        if (!CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE))
            return Write("Only the main menu can start a match"); // a running match would change its mode and be saved as another
        CDataWDS::GotoTossState();
    });
    AddButton("Logout", [this] {
        UserManager::Instance().Logout();
        Write("Player Logged Out");
    });
    AddButton("Avoid Login", [this] {
        Preferences::Set("issueOnLastLogin", "1");
        Write("issueOnLastLogin = 1");
    });
    Log::IsEnabled = true; // builds for players switch the log off
    // Write must not log anything itself, or each line would cause another one without end.
    Log::Written.Add([this](LogLevel, const std::string& text) { Write(text); });
}
void Console::AddTextCommand(std::string word, std::string help, std::function<void(const CommandWords&)> handler) {
    AvailableTextCommands.push_back({std::move(word), std::move(help), std::move(handler)});
}
void Console::AddButton(std::string label, std::function<void()> handler) {
    Buttons.push_back({std::move(label), std::move(handler)});
}
// Outer spaces are removed first, so " addruns 4 " becomes "addruns" and "4". Inside the line each
// space starts a new word, so two spaces in a row produce an empty word. A line of spaces alone is
// ignored.
void Console::RunCommand(std::string line) {
    const auto first = line.find_first_not_of(' '), last = line.find_last_not_of(' ');
    if (first == std::string::npos) return;
    line = line.substr(first, last - first + 1);
    // Starts with one empty word, so that the loop has a word to extend and words[0] exists.
    CommandWords words{""};
    for (const char letter : line)
        if (letter == ' ')
            words.emplace_back();
        else
            words.back() += letter;
    Write("> " + line);
    // Upper and lower case do not matter for the name, but the handler gets the words as typed. An
    // unknown command only leaves its echo in the output.
    for (const auto& known : AvailableTextCommands)
        if (CUtilities::ToLower(known.Name) == CUtilities::ToLower(words[0])) known.Handler(words);
}
void Console::Write(std::string line) {
    Output.push_back(std::move(line));
    // Keeps the latest 200 lines. One removal is enough, because each call adds just one line.
    if (Output.size() > 200) Output.pop_front();
}
