/*
 * Switches off the renderers of people who would disturb a picture, and switches them on again
 * later. Each person is measured on the ground plane, by depth ahead of the camera and by distance
 * to the side. Hide may run repeatedly, because the list of hidden renderers grows until
 * ShowHiddenPeople empties it.
 */
#include "officials/BystanderHider.h"
#include "batting/CBatsman.h"
#include "bowling/CBowler.h"
#include "fielding/CWicketKeeper.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/rendering/Rendering.h"

namespace {
std::vector<Ref<SceneObject>> AllPeopleOnField() {
    const auto hub = CGameModuleHandler::Instance();
    auto all = hub->getFieldersTransform();
    const auto add = [&all](const auto& person) {
        if (person) all.push_back(&person->Object());
    };
    add(CurrentBowler());
    add(CurrentWicketKeeper());
    add(hub->GetStriker());
    add(hub->GetNonStriker());
    if (const auto umpires = hub->UmpireModuleHandler())
        for (const auto& umpire : umpires->ListOfUmpire()) add(umpire);
    return all;
}
} // namespace

void BystanderHider::Hide(const Camera& eye, const std::vector<Ref<SceneObject>>& heroes, float behind) {
    constexpr float arm = 1; // metres; somebody who stands just outside the picture may reach into it with an arm
    // The height is removed, so a tilted camera measures the same depths as a level one.
    const Vec3 place = eye.Object().Position(), ahead = Normalised(eye.Object().Rotation() * Vec3(0, 0, 1) * Vec3(1, 0, 1));
    const Vec3 across(ahead.z, 0, -ahead.x);
    // In a picture 90 degrees wide this is 1: at a depth of 10 metres, people up to 11 metres to
    // the side are hidden, including the arm.
    const float half = 1 / eye.Projection()[0][0]; // half the width of the picture at a distance of one metre
    float last = 0;
    for (const auto& hero : heroes)
        if (hero) last = std::max(last, glm::dot(hero->Position() - place, ahead));
    // Without a hero in front of the camera nobody is hidden.
    if (last <= 0) return;
    for (const auto& person : AllPeopleOnField()) {
        if (!person || std::ranges::find(heroes, person) != heroes.end()) continue;
        const Vec3 away = person->Position() - place;
        const float depth = glm::dot(away, ahead);
        if (depth < -arm || depth > last + behind || std::abs(glm::dot(away, across)) > std::max(depth, 0.0f) * half + arm)
            continue;
        // Only renderers that are on are remembered, so those switched off for other reasons stay
        // off afterwards.
        for (const auto& skin : person->InChildren<Renderer>(Search::Active))
            if (skin->IsEnabled()) {
                skin->SetEnabled(false);
                HiddenRenderers.push_back(skin);
            }
    }
}
void BystanderHider::ShowHiddenPeople() {
    for (const auto& skin : std::exchange(HiddenRenderers, {}))
        if (skin) skin->SetEnabled(true);
}
