#include "services/AnalyticsController.h"

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/AnalyticsParameters.h"
#include "services/FirebaseController.h"
#include "services/PlatformServices.h"
#include <nlohmann/json.hpp>

using Tavmo::FirebaseFramework::FirebaseController;

bool AnalyticsEventParameters::Has(std::string_view name) const {
    return std::ranges::any_of(Pairs, [&](const auto& pair) { return pair.first == name; });
}
std::map<std::string, std::string> AnalyticsEventParameters::Texts() const {
    std::map<std::string, std::string> texts;
    for (const auto& [name, value] : Pairs)
        texts[name] = std::visit(
            [](const auto& given) -> std::string {
                using Given = std::decay_t<decltype(given)>;
                if constexpr (std::same_as<Given, std::monostate>)
                    return "";
                else if constexpr (std::same_as<Given, std::string>)
                    return given;
                else if constexpr (std::same_as<Given, bool>)
                    return given ? "True" : "False";
                else
                    return Describing::NumberToText(static_cast<double>(given));
            },
            value);
    return texts;
}
std::string AnalyticsEventParameters::Json() const {
    nlohmann::ordered_json json = nlohmann::ordered_json::object();
    for (const auto& [name, value] : Pairs)
        std::visit(
            [&, &name = name](const auto& given) {
                if constexpr (std::same_as<std::decay_t<decltype(given)>, std::monostate>)
                    json[name] = nullptr;
                else
                    json[name] = given;
            },
            value);
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

namespace Tavmo::Analytics {
Ref<AnalyticsController> AnalyticsController::_instance;

void AnalyticsController::LogEvents(const std::string& eventName, const AnalyticsEventParameters& parameters) {
    using namespace Framework::PlatformServices;
    const auto titleData = PlatformServices::TitleData();
    if (!titleData) return;
    if (titleData->IsFirebaseEventsEnabled()) {
        if (FirebaseController::Instance && FirebaseController::Instance->IsFirebaseInitialized())
            Service<AnalyticsSender>().Send(eventName, parameters.Texts());
        else
            DebugUtils::Error("firebase not initialised...");
    }
    if (!titleData->IsPlayfabEventsEnabled()) return;
    const auto signIn = PlatformServices::Instance()->GetService<AuthService::IAuthService>();
    if (!signIn || !signIn->IsInitialized()) return DebugUtils::Error("The backend is not initialised: an event is dropped");
    Service<Backend>().SendAnalyticsEvent(eventName, parameters.Json()).Then([](const Reply<>& reply) {
        if (const auto answer = reply.Result())
            DebugUtils::Log("Success");
        else
            DebugUtils::Error(answer.Error + ": " + answer.Message);
    });
}
} // namespace Tavmo::Analytics

DESCRIBE(AnalyticsController)
DESCRIBE_ENUM(AnalyticsParameters_EMultiplayerMatchDisconnectionReasons, win_opponent_quit_app, win_opponent_quit_game,
              win_bowler_afk, team_selection_cancel, matchmaking_cancel, game_host_not_ready, game_host_and_client_not_ready,
              game_client_not_ready, toss_afk, opponent_quit_before_or_during_toss, opponent_quit_on_player_selection)
