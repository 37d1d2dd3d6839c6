/*
 * Dresses an avatar for its role and shows or hides its parts. Awake links the part slots to
 * renderers in the figure. A Make function then turns the team name into a key, lets
 * CreateCommanParts fill the slots that all roles share, and fills or hides the rest. Each part is
 * requested by a catalogue key joined from a role prefix, a part name, the player's model options
 * and often the team's dress and the mode's kit suffix. The Make functions dereference m_QBPlayer
 * and its PlayerModelDetail unchecked, so both must be set first. AreAllOutfitsReady then tells
 * when loading and painting are done.
 */
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "foundation/CActiveObject.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "platform/animation/Animator.h"
#include "platform/assets/LoadedAssets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/BackgroundTexturePainter.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CNightShadowManager.h"
#include "presentation/CQBPlayer.h"

using Tier = CQBModelPlayer_EPlayerTier;

namespace {
std::string LowerCase(std::string text) {
    // The cast to unsigned char is needed because std::tolower is undefined for negative values,
    // which a plain char can hold.
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}
// Builds the team's part of a catalogue key: "Red Team" becomes "redteam". Only the space
// character is removed, not tabs or other white space.
std::string TeamKitAssetKey(std::string team) {
    std::erase(team, ' ');
    return LowerCase(team);
}

// Returns null if there is no DataManager, so callers must check the result.
std::shared_ptr<QWPlayerData> PlayerRecordOf(const CQBModelPlayer& player) {
    const auto data = DataManager::Instance();
    return data ? data->GetPlayerDataById(player.m_iID) : nullptr;
}
void LogIfPlayerRecordMissing(const CQBModelPlayer& player) {
    if (!PlayerRecordOf(player))
        DebugUtils::Log("Player Data for id: " + std::to_string(player.m_iID) + "  not found :: " + player.m_strPlayerName);
}

// Switches off the slot's renderer. If the slot has none, the complaint is logged as an error; a
// null complaint marks a slot that may be absent without any message.
void Hide(CQBPlayer& avatar, CSkinMeshModel& slot, const char* complaint) {
    if (slot.m_ModelSkinMeshRenderer)
        avatar.setActiveMesh(slot, false);
    else if (complaint)
        DebugUtils::Error(complaint);
}

// All players share one body model, which is scaled to their different heights and widths.
void ScaleBody(const CQBPlayer& avatar, const CQBModelPlayer& player) {
    // A figure without a "Root" object keeps its size.
    const auto root = avatar.Object().Find("Root");
    if (!root) return;
    // Height value 1 is the neutral size, and each step adds or removes 3.5 percent.
    const float tall = 1 + 0.035f * static_cast<float>(static_cast<int>(player.PlayerModelDetail->m_eCharacterHeight) - 1);
    // The width varies with the player's id, so the same player has the same build each time. Id
    // 14 gives 14 % 5 - 2 = 2, which is 3 percent broader; with height value 2, tall is 1.035 and
    // broad about 1.066.
    const float broad = tall * (1 + 0.015f * static_cast<float>(player.m_iID % 5 - 2));
    root->SetLocalScale({broad, tall, broad});
}
} // namespace

void CQBPlayer::Awake() {
    // Pairs each slot with the name of its object under "Wears". The names are not always those of
    // the slots: the logo slot uses "Number". The bat has no entry, so Awake leaves m_BatModel as
    // it is.
    const std::vector<std::pair<CSkinMeshModel*, const char*>> slots{{&m_HeadModel, "Head"},
                                                                     {&m_HairModel, "Hair"},
                                                                     {&m_BeardModel, "Beard"},
                                                                     {&m_BodyModel, "Body"},
                                                                     {&m_GlovesModel, "Gloves"},
                                                                     {&m_PadModel, "Pads"},
                                                                     {&m_ShoeModel, "Shoes"},
                                                                     {&m_LogoModel, "Number"},
                                                                     {&m_HelmetModel, "Helmet"},
                                                                     {&m_ProgressionModel, "Progression"},
                                                                     {&m_GogglesModel, "Goggles"},
                                                                     {&m_CapModel, "Cap"},
                                                                     {&m_FielderHairModel, "FielderHair"}};
    // A renderer that is already set wins over the one found by name.
    for (const auto& [slot, name] : slots)
        if (const auto part = Object().Find(std::string("Wears/") + name); part && !slot->m_ModelSkinMeshRenderer)
            slot->m_ModelSkinMeshRenderer = part->Get<Renderer>();
    const auto take = [&](Ref<SceneObject>& reference, const char* name) {
        if (!reference) reference = Object().Find(name);
    };
    take(m_PlayerBody, "Hips");
    take(m_BlobShadowObject, "BlobShadow");
    take(m_NightShadowObject, "NightShadow");
    take(m_RealTimeShadowObject, "RealTimeShadow");
    // This must come after the night shadow object has been looked up, because the manager is
    // taken from that object.
    if (!m_NightShadowManager && m_NightShadowObject) m_NightShadowManager = m_NightShadowObject->Get<CNightShadowManager>();
}

void CQBPlayer::SetBodyPart(CSkinMeshModel& a_Slot, const std::string& a_Key, Tier a_Tier) {
    a_Slot.MakeBodyPartFromCatalogue(a_Key, a_Tier);
}

void CQBPlayer::setActiveMesh(CSkinMeshModel& a_Slot, bool a_On) {
    if (a_Slot.m_ModelSkinMeshRenderer) a_Slot.m_ModelSkinMeshRenderer->SetEnabled(a_On);
}

// Both parameters are ignored: the progression part is hidden in every case, even though
// CreateCommanParts has just requested it.
void CQBPlayer::ShowProgression(const std::shared_ptr<CPlayerModel>&, bool) { setActiveMesh(m_ProgressionModel, false); }

// Requests the body, jersey number, shoes and progression part, then scales the figure. The Make
// functions call it before they fill their own slots.
void CQBPlayer::CreateCommanParts(const std::string& a_Prefix, const std::string& a_DressKey, Tier a_Tier, bool a_IsUserTeam) {
    const CPlayerModel& model = *m_QBPlayer->PlayerModelDetail;
    const auto record = PlayerRecordOf(*m_QBPlayer);
    // The player's record may be missing. The number then has no asset id of its own, and the id
    // of m_QBPlayer is used instead.
    const std::string asset = record ? record->ModelData->JerseyNumberAssetId : "";
    const int id = record ? record->ID : m_QBPlayer->m_iID;
    SetBodyPart(m_BodyModel, a_Prefix + "Body" + NameOf(model.PlayerBody) + "_" + a_DressKey + CurrentMode().KitSuffix, a_Tier);
    const std::string number = "JerseyNumber_" + std::string(CurrentMode().IsTestMatch ? "Test_" : "");
    // An asset id takes precedence over the player's id. With prefix "AssetsBowler", id 18 and no
    // asset id, the key is "AssetsBowlerJerseyNumber_18", or "AssetsBowlerJerseyNumber_Test_18" in
    // a test match.
    SetBodyPart(m_LogoModel, a_Prefix + number + (asset.empty() ? std::to_string(id) : asset), a_Tier);
    setActiveMesh(m_LogoModel, true);
    SetBodyPart(m_ShoeModel, a_Prefix + "Shoes" + NameOf(model.PlayerShoe), a_Tier);
    SetBodyPart(m_ProgressionModel, a_Prefix + "Progression" + NameOf(model.PlayerProgression), a_Tier);
    ShowProgression(m_QBPlayer->PlayerModelDetail, a_IsUserTeam);
    ScaleBody(*this, *m_QBPlayer);
}

void CQBPlayer::MakeBatsman(std::string a_TeamDressName, Tier a_Tier, bool a_IsUserTeam) {
    const std::string prefix = "AssetsBatsman", dress = TeamKitAssetKey(std::move(a_TeamDressName));
    CPlayerModel& model = *m_QBPlayer->PlayerModelDetail;
    // The model is a reference, so this changes the player's own model details and lasts beyond
    // this call.
    model.PlayerBeardStyle = CPlayerModel::EPlayerBeardStyle::None;
    CreateCommanParts(prefix, dress, a_Tier, a_IsUserTeam);

    const bool isLeft = model.BattingHand == CPlayerModel::EPlayerHandness::Left;
    // Left-handers have their own head and pad keys. The bat, gloves and helmet keys do not depend
    // on the batting hand.
    SetBodyPart(m_HeadModel, prefix + (isLeft ? "Head_Lefty" : "Head") + NameOf(model.PlayerHeadType), a_Tier);
    const std::string pads = prefix + (isLeft ? "pad_Leftypad_" : "Padpad_") + dress + CurrentMode().KitSuffix;
    DebugUtils::Log("Path : " + pads);
    SetBodyPart(m_PadModel, pads, a_Tier);
    Hide(*this, m_HairModel, "hair mode is null");
    setActiveMesh(m_BeardModel, false);
    SetBodyPart(m_BatModel, prefix + "Bat" + NameOf(model.PlayerBat), a_Tier);
    SetBodyPart(m_GlovesModel, prefix + "Gloves" + NameOf(model.PlayerGloves), a_Tier);
    // in test matches the helmets keep their colours
    const std::string helmet = CurrentMode().IsTestMatch ? dress : dress + CurrentMode().KitSuffix;
    SetBodyPart(m_HelmetModel, prefix + "Helmethelmet_" + helmet, a_Tier);
    LogIfPlayerRecordMissing(*m_QBPlayer);
}

// Uses the keeper's prefix for the head, gloves, pads and common parts, but takes cap and goggles
// from the bowler's assets.
void CQBPlayer::MakeWicketKeeper(std::string a_TeamDressName, Tier a_Tier, bool a_IsUserTeam) {
    const std::string prefix = "AssetsWicketKeeper", dress = TeamKitAssetKey(std::move(a_TeamDressName));
    CPlayerModel& model = *m_QBPlayer->PlayerModelDetail;
    model.PlayerBeardStyle = CPlayerModel::EPlayerBeardStyle::None;
    CreateCommanParts(prefix, dress, a_Tier, a_IsUserTeam);

    SetBodyPart(m_HeadModel, prefix + "Head" + NameOf(model.PlayerHeadType), a_Tier);
    Hide(*this, m_HairModel, "hair mode is null");
    setActiveMesh(m_BeardModel, false);
    SetBodyPart(m_GlovesModel, prefix + "Gloves" + NameOf(model.PlayerGloves), a_Tier);
    LogIfPlayerRecordMissing(*m_QBPlayer);
    SetBodyPart(m_PadModel, prefix + "Pad" + NameOf(model.PlayerPad) + "_" + dress + CurrentMode().KitSuffix, a_Tier);
    // A keeper without a chosen cap still gets one, "cap_01", in the team's dress.
    const bool hasCap = model.PlayerCap != CPlayerModel::EPlayerCap::None;
    SetBodyPart(m_CapModel,
                "AssetsBowlerCap" + (hasCap ? NameOf(model.PlayerCap) : "cap_01") + "_" + dress + CurrentMode().KitSuffix,
                a_Tier);
    SetBodyPart(m_GogglesModel, "AssetsBowlerGoggles" + NameOf(model.PlayerGoggles), a_Tier);
}

// Dresses the bowler bareheaded: hair, goggles, fielder hair and cap are all hidden, whatever the
// model says about them.
void CQBPlayer::MakeBowlerPlayer(std::string a_TeamDressName, Tier a_Tier, bool a_IsUserTeam) {
    const std::string prefix = "AssetsBowler";
    const size_t first = a_TeamDressName.find_first_not_of(" \t\r\n"), last = a_TeamDressName.find_last_not_of(" \t\r\n");
    // Trims both ends before lowering the case, so " Red Team " becomes "red team". A blank name
    // has no first character to find; the check gives an empty string, because substr from npos
    // would throw.
    const std::string name = LowerCase(first == std::string::npos ? "" : a_TeamDressName.substr(first, last - first + 1));
    DebugUtils::Log("teamname " + name);
    CPlayerModel& model = *m_QBPlayer->PlayerModelDetail;
    model.PlayerBeardStyle = CPlayerModel::EPlayerBeardStyle::None;
    CreateCommanParts(prefix, name, a_Tier, a_IsUserTeam);

    SetBodyPart(m_HeadModel, prefix + "Head" + NameOf(model.PlayerHeadType), a_Tier);
    setActiveMesh(m_BeardModel, false);
    LogIfPlayerRecordMissing(*m_QBPlayer);
    Hide(*this, m_HairModel, "hair mode is null");
    Hide(*this, m_GogglesModel, nullptr);
    Hide(*this, m_FielderHairModel, "fielder hair mode is null");
    Hide(*this, m_CapModel, nullptr);
}

// Shares the bowler's assets, but chooses cap and goggles from the model. Slots are explicitly
// enabled as well as filled, because an earlier outfit may have switched them off.
void CQBPlayer::MakeFielderPlayer(std::string a_TeamDressName, Tier a_Tier, bool a_IsUserTeam) {
    const std::string prefix = "AssetsBowler", dress = TeamKitAssetKey(std::move(a_TeamDressName));
    CPlayerModel& model = *m_QBPlayer->PlayerModelDetail;
    model.PlayerBeardStyle = CPlayerModel::EPlayerBeardStyle::None;
    CreateCommanParts(prefix, dress, a_Tier, a_IsUserTeam);

    SetBodyPart(m_HeadModel, prefix + "Head" + NameOf(model.PlayerHeadType), a_Tier);
    setActiveMesh(m_BeardModel, false);
    LogIfPlayerRecordMissing(*m_QBPlayer);
    const std::string goggles = prefix + "Goggles" + NameOf(model.PlayerGoggles);
    // A cap excludes the fielder hair, so the two are never shown together after this function.
    if (model.PlayerCap != CPlayerModel::EPlayerCap::None) {
        Hide(*this, m_FielderHairModel, "fielder hair mode is null");
        setActiveMesh(m_CapModel, true);
        SetBodyPart(m_CapModel, prefix + "Cap" + NameOf(model.PlayerCap) + "_" + dress + CurrentMode().KitSuffix, a_Tier);
        setActiveMesh(m_GogglesModel, true);
        SetBodyPart(m_GogglesModel, goggles, a_Tier);
        Hide(*this, m_HairModel, "hair mode is null");
    } else {
        Hide(*this, m_HairModel, "hair mode is null");
        Hide(*this, m_GogglesModel, nullptr);
        Hide(*this, m_FielderHairModel, "fielder hair mode is null");
        Hide(*this, m_CapModel, nullptr);
    }
    // This has the last word on the goggles and overrides both branches above: they are visible
    // exactly when the model has some, with or without a cap.
    const bool hasGoggles = model.PlayerGoggles != CPlayerModel::EPlayerGoggles::None;
    setActiveMesh(m_GogglesModel, hasGoggles);
    if (hasGoggles) SetBodyPart(m_GogglesModel, goggles, a_Tier);
}

// Checks every avatar in the scenes, not just one, and is also false while the asset loader is
// busy. Meant to be asked repeatedly until it is true.
bool CQBPlayer::AreAllOutfitsReady() {
    bool areReady = !Assets::IsLoading();
    for (const auto& player : FindAllInScenes<CQBPlayer>())
        // no early return, because `AreTexturesReady` also makes the textures of the remaining players load
        if (!BackgroundTexturePainter::AreTexturesReady(player->Object())) areReady = false;
    return areReady;
}

namespace {
void Activate(const std::vector<CActiveObject>& objects) {
    // Each entry carries its own state, so one call can show some objects and hide others. The
    // object of an entry must be set, as it is used unchecked.
    for (const CActiveObject& entry : objects) entry.m_Object->SetActive(entry.m_Active);
}
// Applies the list for bowlers and fielders; with other skill types the objects stay as they are.
// A missing model is logged and changes nothing.
void ActivatePartsOfBowlerOrFielder(const CPlayerModel* model, const std::vector<CActiveObject>& objects) {
    if (!model)
        DebugUtils::Log("Player Model is NULL can't make Model");
    else if (model->m_SkillType == CPlayerModel::ESkillType::Bowler || model->m_SkillType == CPlayerModel::ESkillType::Fielder)
        Activate(objects);
}
} // namespace

void CQBPlayer::MakeWholeBodyByParts() {
    // A missing player is passed on as a null model, which the helper handles.
    ActivatePartsOfBowlerOrFielder(m_QBPlayer ? m_QBPlayer->PlayerModelDetail.get() : nullptr, m_lstActiveObjects);
}

// The flag has no effect: the states stored in the list are applied whether it is true or false.
void CQBPlayer::SetActiveObject(bool) { Activate(m_lstActiveObjects); }

// Differs from the version in CQBPlayer just in its source: the model is held directly, not
// through a player.
void CCustomizePlayer::MakeWholeBodyByParts() { ActivatePartsOfBowlerOrFielder(m_PlayerModelDetail.get(), m_lstActiveObjects); }

void CCustomizePlayer::SetActiveObject(bool) { Activate(m_lstActiveObjects); }

// CActiveObject is described here along with the two classes that keep lists of it. The player's
// record and the avatar controller are not among the described fields of CQBPlayer, so code has to
// set them. A new member that should be described must be added by hand.
DESCRIBE(CActiveObject, m_Object, m_Active)
DESCRIBE(CCustomizePlayer, m_lstActiveObjects)
DESCRIBE(CQBPlayer, m_HeadModel, m_HairModel, m_BeardModel, m_BatModel, m_BodyModel, m_GlovesModel, m_PadModel, m_ShoeModel,
         m_LogoModel, m_ProgressionModel, m_HelmetModel, m_GogglesModel, m_CapModel, m_FielderHairModel, m_Player,
         m_HandleNightShadowOnStart, m_lstActiveObjects, m_NightShadowManager, m_RealTimeShadowObject, m_NightShadowObject,
         m_BlobShadowObject, m_PlayerBody, m_Animator, m_ShadowAnimator)
