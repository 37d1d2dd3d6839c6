// Measures how long the user waits when opening a mode: its twelve teams with their 180 players and flags are loaded.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Engine.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

namespace {
void Teams(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / ("cricket-benchmark-" + std::to_string(getpid()));
    GameDataFolder::SetPath(folder.string());
    // other components need this state machine, but it must not start the game
    SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false);
    const auto facade = SceneObject::Create("Services");
    facade->Add<Catalog>();
    facade->Add<Inventory>();
    facade->Add<ZRTCurrency>();
    const auto services = facade->Add<PlatformServices>();
    Application::StepFrame();
    services->LoginWithAuthService();
    for (int i = 0; i < 600 && !services->IsUserDataLoaded(); ++i) Application::StepFrame();
    const auto data = DataManager::Instance();
    data->playerAndTeamDataInfo = *Load<std::string>("catalogue/CQW_PlayerAndTeamDataInfo");
    for (auto _ : state) {
        state.PauseTiming();
        data->TeamIcons.clear();
        const auto isFree = UnloadUnusedAssets(); // deletes the cached flags, so that they are drawn again as at a first load
        for (int i = 0; i < 60 && !isFree.IsDone(); ++i) Application::StepFrame();
        state.ResumeTiming();
        data->LoadTeamDataAndPlayerDataForGameModeService(CGameFSM::EGameMode::QuickMatch);
        CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    }
    if (data->teamsData.size() != 12 || CGameFSM::S_FSM->PlayerData->m_lstOfPlayers.size() != 180)
        state.SkipWithError("sides are missing");
    Engine::DestroyAllScenes();
    std::filesystem::remove_all(folder);
}
} // namespace
BENCHMARK(Teams)->Name("All teams and players of a mode (at most 50 ms)")->Unit(benchmark::kMillisecond)->Iterations(20);
