#include "devtools/tools/SmallTools.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CUIPage.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/animation/Clips.h"
#include "platform/assets/LoadedAssets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/tools/ToolWindows.h"
#include <fmt/format.h>
#include <malloc.h>

void CUITester::Start() {
    const auto page = Object().Get<CUIPage>();
    if (!page) return;
    page->Initialize();
    page->Instantiations();
    page->ShowPage();
    page->DoStart();
    page->DownloadingComplete();
}
void RotationTets::Update() { Object().SetLocalRotation(Object().LocalRotation() * FromEuler({0, 100 * Time::Delta(), 0})); }

std::string Test_CustomWraper::serialoze() {
    if (!worldcupData.finalMatch.date.empty())
        // the cup ends at the beginning of this day, so the final is played on the day before
        worldcupData.worldCupEndDate = DateTime{worldcupData.finalMatch.MatchDay().Seconds + 86400}.Format("dd-MM-yyyy");
    return WriteJson(worldcupData);
}
bool Test_CustomWraper::Deserialoze(const std::string& json) { return ReadJson(json, worldcupData); }
namespace {
struct ExelToJson {
    std::vector<WorldCup::ScheduleData> data;
};
} // namespace
bool Test_CustomWraper::DeserialozeRawJson(const std::string& json) {
    ExelToJson sheet;
    if (!ReadJson(json, sheet)) return false;
    if (sheet.data.empty()) return true;
    worldcupData.qualifiMatches.clear();
    worldcupData.semiMatches.clear();
    worldcupData.finalMatch = {};
    for (auto& match : sheet.data) {
        match.team1 = GetContryCode(match.nameTeam1);
        match.team2 = GetContryCode(match.nameTeam2);
        if (match.matchType == WorldCup::WorldCupMatchType::Qualifier)
            worldcupData.qualifiMatches.push_back(match);
        else if (match.matchType == WorldCup::WorldCupMatchType::SemiFinal)
            worldcupData.semiMatches.push_back(match);
        else
            worldcupData.finalMatch = match;
    }
    return true;
}
int Test_CustomWraper::GetContryCode(const std::string& name) const {
    const std::string wanted = CUtilities::ToUpper(name.substr(0, name.find_last_not_of(' ') + 1));
    if (wanted.empty()) {
        DebugUtils::Error("Null or empty string is passed ");
        return 0;
    }
    for (const auto& country : availabelContry)
        if (CUtilities::ToUpper(country.country) == wanted) return country.id;
    DebugUtils::Error("Didnt find the contry code :" + wanted);
    return 0;
}
void Test_CustomWraper::Cehck() {
    for (auto& match : worldcupData.qualifiMatches) match.LeaderboardId = "WC23_Match_" + std::to_string(match.matchId);
    for (size_t i = 0; i < worldcupData.semiMatches.size(); ++i)
        worldcupData.semiMatches[i].LeaderboardId = "WC23_Match_SemiFinal_" + std::to_string(i + 1);
    worldcupData.finalMatch.LeaderboardId = "WC23_Match_Final";
}
void Test_CustomWraper::ResetDates() {
    const auto reset = [](WorldCup::ScheduleData& match) { match.date = match.MatchDay().Format("dd-MM-yyyy"); };
    std::ranges::for_each(worldcupData.qualifiMatches, reset);
    std::ranges::for_each(worldcupData.semiMatches, reset);
    reset(worldcupData.finalMatch);
}
float Test_CustomWraper::OverInPercantage(int ballPlayed) {
    return static_cast<float>(ballPlayed % 6 * 100 / 6) / 100 + static_cast<float>(ballPlayed / 6);
}
float Test_CustomWraper::GetRunrate(bool returnPlayerRR) const {
    const float overs = returnPlayerRR ? OverInPercantage(ballPlayed_Player) : 1;
    const int runs = returnPlayerRR ? totalRun_Player : totalRun_Opponent;
    const float rate = overs > 0 ? std::floor(static_cast<float>(runs) / overs * 100) / 100 : 0;

    return rate;
}

namespace {
template <class T> size_t MemorySizeOf(const std::vector<T>& list) { return list.size() * sizeof(T); }
size_t MemorySizeOf(const Texture& picture) {
    return static_cast<size_t>(picture.Width) * static_cast<size_t>(picture.Height) * 4;
}
size_t MemorySizeOf(const Mesh& mesh) {
    return MemorySizeOf(mesh.Points) + MemorySizeOf(mesh.Normals) + MemorySizeOf(mesh.TextureCoordinates) +
           MemorySizeOf(mesh.Colours) + MemorySizeOf(mesh.Joints) + MemorySizeOf(mesh.JointWeights) +
           MemorySizeOf(mesh.InverseBindMatrices) + MemorySizeOf(mesh.Indices);
}
size_t MemorySizeOf(const Clip& clip) { return clip.MemorySize(); }
size_t MemorySizeOf(const AudioClip& sound) { return sound.MemorySize(); }
// Shows how much memory the loaded assets of one kind use. An image that several sprites share is counted once.
template <class T> void ShowMemoryOfAssets(const char* kind) {
    std::set<const T*> all;
    for (const auto& asset : Assets::Loaded(typeid(T))) all.insert(static_cast<const T*>(asset.get()));
    if constexpr (std::is_same_v<T, Texture>)
        for (const auto& sprite : Assets::Loaded(typeid(Sprite)))
            if (const auto picture = static_cast<const Sprite*>(sprite.get())->Picture) all.insert(picture.get());
    size_t bytes = 0;
    for (const T* asset : all) bytes += MemorySizeOf(*asset);
    Tools::Text(fmt::format("{} {}: {:.1f} MB", all.size(), kind, static_cast<double>(bytes) / (1 << 20)));
}
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Time and memory", [] {
    float scale = Time::Scale();
    if (Tools::Number("speed of time", scale, 0, 4)) Time::SetScale(scale);
    if (Tools::Button("stop")) Time::SetScale(0);
    Tools::SameLine();
    if (Tools::Button("as usual")) Time::SetScale(1);
    const auto heap = mallinfo2();
    Tools::Text(fmt::format("Used Heap Size : {:.1f} MB", static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20)));
    ShowMemoryOfAssets<Texture>("pictures");
    ShowMemoryOfAssets<Mesh>("shapes");
    ShowMemoryOfAssets<Clip>("movements");
    ShowMemoryOfAssets<AudioClip>("sounds");
    if (const auto game = CGameFSM::S_FSM)
        Tools::Text("Server's time: " + game->GetCurrentServerTime().Format("dd-MM-yyyy HH:mm:ss") + ", here " +
                    DateTime::Utc().Format("dd-MM-yyyy HH:mm:ss"));
});
[[maybe_unused]] const bool IsCupWindowAdded = Tools::Add("Cup schedule", [] {
    static Test_CustomWraper cup;
    static std::string sheet, message;
    Tools::MultilineField("a sheet's export: {\"data\": [...]}", sheet, 8);
    if (Tools::Button("make the schedule")) {
        cup.availabelContry.clear();
        if (const auto data = DataManager::Instance())
            for (const auto& team : data->teamsData) cup.availabelContry.push_back({team->Name, team->ID});
        message = cup.DeserialozeRawJson(sheet) ? "" : "This is no such export";
        if (message.empty()) {
            cup.Cehck();
            sheet = cup.serialoze();
        }
    }
    if (Tools::Button("read a schedule")) { // reads the JSON document that the server sends
        message = cup.Deserialoze(sheet) ? "" : "This is no schedule";
    }
    Tools::SameLine();
    if (Tools::Button("write its dates anew")) {
        cup.ResetDates();
        sheet = cup.serialoze();
    }
    Tools::Text(message);
    Tools::Heading("Run rate");
    Tools::Number("runs", cup.totalRun_Player, 0, 999);
    Tools::Number("balls", cup.ballPlayed_Player, 0, 999);
    Tools::Text(
        fmt::format("{:.2f} in {:.2f} overs", cup.GetRunrate(true), Test_CustomWraper::OverInPercantage(cup.ballPlayed_Player)));
});
} // namespace

DESCRIBE(ExelToJson, data)
DESCRIBE(CUITester)
DESCRIBE(RotationTets)
