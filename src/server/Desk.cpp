#include "server/Desk.h"

#include <nlohmann/json.hpp>

#include "platform/accounts/Accounts.h"

using Json = nlohmann::json;

namespace {
std::string Text(const Json& arguments, size_t at, size_t longest) {
    const Json& value = arguments.at(at);
    if (!value.is_string() || value.get_ref<const std::string&>().size() > longest) throw Refusal{"InvalidParams", "a text was expected"};
    return value;
}
std::string Refused(const std::string& error, const std::string& message) {
    return Json{{"Error", error}, {"Message", message}}.dump(-1, ' ', false, Json::error_handler_t::replace);
}
} // namespace

Desk::Desk(const std::string& database, const std::string& content, std::function<void(const std::string&)> report)
    : Report(report), Players(std::make_unique<Accounts>(database, content, std::move(report))), Rooms(database) {}
Desk::~Desk() = default;

std::string Desk::Answer(const std::string& device, const std::string& request, const std::string& body) {
    try {
        const Json given = Json::parse(body, nullptr, false);
        if (!given.is_array()) throw Refusal{"InvalidParams", "a list was expected"};
        Json value = nullptr;
        if (request == "Seek") {
            const auto meeting = Rooms.Seek(device, Text(given, 0, 100), Text(given, 1, 100));
            value = meeting ? Json{meeting->Other, meeting->IsMaster, meeting->Room} : Json::array();
        } else if (request == "Stop")
            Rooms.Stop(device);
        else
            throw Refusal{"InvalidParams", "there is no such request"};
        return Json{{"Value", value}}.dump(-1, ' ', false, Json::error_handler_t::replace);
    } catch (const Refusal& refusal) {
        return Refused(refusal.Error, refusal.Message);
    } catch (const Json::exception&) { return Refused("InvalidParams", "these are not the arguments"); } catch (const std::exception& problem) {
        Report(request + ": " + problem.what());
        return Refused("Unavailable", "the service does not answer");
    }
}
