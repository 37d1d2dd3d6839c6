#include "liveops/GachaPacksPanel.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBTeam.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/StoreItem.h"
#include "economy/ZRTCurrency.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/WaitingCover.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "store/CInitialPlayerCard.h"
#include "store/StoreOffers.h"
#include "store/StorePurchase.h"

using MatchPages::Show;
using MatchPages::WriteText;
using Tavmo::Framework::PlatformServices::PlatformServices;
using Tavmo::Framework::PlatformServices::InventoryAndStoreService::IInventoryService;
using Tavmo::Framework::PlatformServices::InventoryAndStoreService::ISaleService;

namespace Gacha {
namespace {
// Returns the inventory id of a pack of this kind that is paid for but not opened yet, or "".
std::string FindUnopenedPackId(const GachaPack& pack) {
    const auto inventory = PlatformServices::Instance()->GetService<IInventoryService>();
    const auto* item = inventory ? inventory->GetConsumableInventoryItem(pack.ItemId()) : nullptr;
    return item ? item->ItemInstanceId : "";
}
std::string NameOfTrainedTeam() {
    const auto team = TrainingCards::TrainedTeam();
    return team ? team->TeamName() : "";
}
std::string NobodyCanTrainText() {
    const std::string team = NameOfTrainedTeam();
    return team.empty() ? "Choose a team first, or buy cards from the main menu."
                        : "No player of " + team + " can get any better.";
}
std::string CardCountText(int count) { return std::to_string(count) + (count == 1 ? " CARD" : " CARDS"); }
void PlayEffect(CSFX::Type sound) {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(sound);
}
} // namespace

void GachaPackItem::SetPackDetails(const GachaPack& pack, std::function<void(const GachaPack&)> clicked) {
    _gachaPack = pack;
    _gachaPackOpenClicked = std::move(clicked);
    Object().Name = pack.name;
    WriteText(nameText, pack.name);
    const bool isPaid = !FindUnopenedPackId(pack).empty();
    WriteText(priceText, isPaid ? "OPEN" : std::to_string(pack.cost));
    Show(coin, !isPaid);
    const CatalogItem* item = Catalog::Find(pack.ItemId());
    WriteText(contentText, item ? item->Description : "");
    WriteText(saleText, item && !isPaid ? StoreOffers::SaleText(*item) : "");
}
void GachaPackItem::OnOpenClick() {
    DebugUtils::Log("Gacha pack : " + _gachaPack.name);
    if (_gachaPackOpenClicked) _gachaPackOpenClicked(_gachaPack);
}

void GachaPacksPanel::Init() {
    VQ_UIPage::Init();
    // The user may have chosen this team for the first time, and not been in the main menu since.
    SquadPages::InitialiseNewPlayers(SquadPages::LoadSquadCards(CGameSettings::TrainedTeamID()).Result());
    IsOpeningCardPack = false;
    Show(opened, false);
    ShowGachaPacks();
    ShowUnusedTrainingCards();
    if (const auto inventory = PlatformServices::Instance()->GetService<IInventoryService>())
        inventory->OnInventoryUpdated().Connect(this, &GachaPacksPanel::OnInventoryFetched);
    if (const auto sale = PlatformServices::Instance()->GetService<ISaleService>())
        sale->GetOnInitializedSignal().Connect(this, &GachaPacksPanel::OnInventoryFetched);
    Inventory::InventoryLoaded.Connect(this, &GachaPacksPanel::OnPricesLoaded);
}
// A payment that got no response may still have been booked: the pack then appears in the inventory later.
void GachaPacksPanel::OnInventoryFetched(bool success) {
    if (success && Active && !IsOpeningCardPack) ShowGachaPacks();
}
void GachaPacksPanel::ShowGachaPacks() {
    SquadPages::DestroyChildren(gridLayoutGroup);
    WriteText(forWhom, GachaManager::Instance->CanAnybodyTrain() ? "Packs hold cards for players of " + NameOfTrainedTeam()
                                                                 : NobodyCanTrainText());
    const auto list = [this](const auto& packs, void (GachaPacksPanel::*open)(const GachaPack&)) {
        for (GachaPack pack : packs) {
            const CatalogItem* item = Catalog::Find(pack.ItemId());
            if (!item) continue; // the catalogue does not sell this pack at the moment
            pack.cost = item->PriceInCoins();
            const auto row = MatchPages::AddRow(gachaPackPrefab, gridLayoutGroup);
            row->Get<GachaPackItem>()->SetPackDetails(pack, [this, open](const GachaPack& chosen) { (this->*open)(chosen); });
        }
    };
    const auto packs = GachaManager::Instance;
    if (!packs) return;
    list(packs->GetAllNewPlayerPacks(), &GachaPacksPanel::NewPlayerGachaPackOpenClicked);
    list(packs->GetAllUpgradationPacks(), &GachaPacksPanel::UpgradationGachaPackOpenClicked);
}
void GachaPacksPanel::ShowUnusedTrainingCards() {
    SquadPages::DestroyChildren(cards);
    bool hasCards = false;
    const auto team = TrainingCards::TrainedTeam();
    for (const int id : team ? team->Players() : std::vector<int>()) {
        const int count = TrainingCards::CountUnusedTrainingCards(id);
        if (count <= 0) continue;
        hasCards = true;
        const auto card = MatchPages::AddRow<CRewardedPlayerCard>(cardPrefab, cards);
        card->m_PlayerCard.m_PlayerId = id;
        card->SetPlayerCardInfo(card->m_PlayerCard);
        const bool canTrain = TrainingCards::CanImproveAnySkill(id);
        card->m_UpgradeButton->IsUsable = canTrain;
        WriteText(card->m_TxtCollectedCards, canTrain ? CardCountText(count) : "AT HIS BEST");
        card->OnUpgradeClickCallback = [self = Ref<GachaPacksPanel>(this)](const PlayerCard& used) {
            const std::string gains = TrainingCards::UseAllCards(used.m_PlayerId);
            if (gains.empty()) return;
            CGenericDB::ShowMessage("TRAINING", SquadPages::NameOf(used.m_PlayerId) + ": " + gains);
            if (self) self->ShowUnusedTrainingCards();
        };
    }
    for (const auto& [player, side] : TrainingCards::OtherTeamPlayersWithCards()) {
        hasCards = true;
        const auto card = MatchPages::AddRow<CInitialPlayerCard>(otherCardPrefab, cards);
        card->SetPlayerCardInfo(CGameSettings::GetPlayerName(player->ID, player->Name),
                                Load<Sprite>("Country/Flags/" + side->Flag), nullptr);
        WriteText(card->m_TxtPlayerRank, CardCountText(TrainingCards::CountUnusedTrainingCards(player->ID)));
        WriteText(card->m_TxtPlayerOverallScore, "Play as " + side->Name + " to train him");
    }
    Show(noCards, !hasCards && GachaManager::Instance->CanAnybodyTrain());
}

bool GachaPacksPanel::CheckIfUserHasEnoughCurrency(int cost) const { return CGameSettings::GetUserCurrency() >= cost; }
void GachaPacksPanel::ShowInsufficientCoinsPopup() { SquadPages::ShowFloatingText("YOU HAVE TOO FEW COINS"); }

void GachaPacksPanel::NewPlayerGachaPackOpenClicked(const GachaPack& pack) {
    if (GachaManager::Instance->GetNonOwnedPlayersFromUsersTeam().empty())
        return CGenericDB::ShowMessage("ALL HERE", "Every player of your side is yours already.");
    Buy(pack, [id = pack.ID]() -> std::vector<RevealedCard> {
        const int player = GachaManager::Instance->OpenNewPlayerPackOverMyTeam(id);
        DebugUtils::Log("New unlocked Player-Id : " + std::to_string(player));
        if (!player) return {};
        CGameSettings::SetPlayerOwn(player, true);
        return {{player, "JOINS YOUR SIDE"}};
    });
}
void GachaPacksPanel::UpgradationGachaPackOpenClicked(const GachaPack& pack) {
    if (!TrainingCards::TrainedTeam()) return CGenericDB::ShowMessage("NO TEAM YET", NobodyCanTrainText());
    if (FindUnopenedPackId(pack).empty() && !GachaManager::Instance->CanAnybodyTrain())
        return CGenericDB::ShowMessage("ALL AT THEIR BEST", NobodyCanTrainText());
    Buy(pack, [id = pack.ID] {
        const auto drawn = GachaManager::Instance->OpenUpgradationPackOverMyTeam(id);
        std::vector<RevealedCard> told;
        for (const auto& [player, count] : drawn) {
            DebugUtils::Log("Upgraded Player-Id : " + std::to_string(player) + " - " + std::to_string(count));
            told.push_back({player, CardCountText(count)});
        }
        TrainingCards::Add(drawn);
        return told;
    });
}

void GachaPacksPanel::Buy(GachaPack pack, GrantPackContent give) {
    if (IsOpeningCardPack) return;
    const Ref<GachaPacksPanel> self(this);
    if (!FindUnopenedPackId(pack).empty()) {
        Run(OpenPack(pack, give));
        return;
    }
    if (const CatalogItem* item = Catalog::Find(pack.ItemId()); item && item->PriceInCoins() != pack.cost) {
        pack.cost = item->PriceInCoins(); // the price has changed since the page was opened, for example because a sale has ended
        ShowGachaPacks();
    }
    if (!CheckIfUserHasEnoughCurrency(pack.cost)) return ShowInsufficientCoinsPopup();
    StorePurchase::StartPurchase({.Id = pack.ItemId(),
                                  .Currency = ZRTCurrency::GC,
                                  .Price = pack.cost,
                                  .OnBought =
                                      [self, pack, give] {
                                          if (self) self->Run(self->OpenPack(pack, give));
                                      },
                                  .HintInConfirmationDialog = "Its cards are for players of " + NameOfTrainedTeam() + ".",
                                  .ShouldSkipSuccessMessage = true});
}

Routine GachaPacksPanel::OpenPack(GachaPack pack, GrantPackContent give) {
    IsOpeningCardPack = true;
    const double end = Time::RealNow() + 10;
    // The inventory is loaded again after the payment. Wait until it contains the pack, but at most 10 s.
    auto cover = WaitingCover::Hold();
    co_await Until([&] { return !FindUnopenedPackId(pack).empty() || Time::RealNow() > end; });
    cover.reset();
    const std::string instance = FindUnopenedPackId(pack);
    if (!instance.empty()) {
        // "OpenedPack" names the packs that were opened last. If one of them cannot be removed from the inventory, it does not
        // give its content again.
        const std::string openedBefore = Preferences::Get("OpenedPack", "");
        if (openedBefore.find(instance) == std::string::npos) {
            RevealCards(pack, give());
            Preferences::Set("OpenedPack", (instance + " " + openedBefore).substr(0, 500));
            Preferences::Flush();
        } else
            CGenericDB::ShowMessage("OPENED BEFORE", "You have the cards of this pack already.");
        // On a full disk the cards are lost when the game is closed. The pack stays, and gives them again after the next start.
        if (!Preferences::HasLastWriteSucceeded()) {
            IsOpeningCardPack = false;
            ShowGachaPacks();
            ShowUnusedTrainingCards();
            co_return;
        }
        const Ref<GachaPacksPanel> self(this);
        PlatformServices::Instance()->GetService<IInventoryService>()->ConsumeInventoryItem(pack.ItemId(), [self](bool) {
            if (!self) return;
            self->IsOpeningCardPack = false;
            self->ShowGachaPacks();
        });
        ShowUnusedTrainingCards();
    } else {
        IsOpeningCardPack = false;
        ShowGachaPacks();
        CGenericDB::ShowMessage("STILL TO COME", "Your pack is paid, and comes by itself.");
    }
}

// --- The view of an opened pack

void GachaPacksPanel::RevealCards(const GachaPack& pack, const std::vector<RevealedCard>& drawn) {
    WriteText(openedName, pack.name);
    SquadPages::DestroyChildren(openedCards);
    FaceDownCards.clear();
    Show(opened, true);
    PlayEffect(CSFX::Type::sfx_gravellon_opening_01);
    for (const auto& [player, text] : drawn) {
        const auto card = MatchPages::AddRow<CRewardedPlayerCard>(openedCardPrefab, openedCards);
        card->m_PlayerCard.m_PlayerId = player;
        card->SetPlayerCardInfo(card->m_PlayerCard);
        WriteText(card->m_TxtCollectedCards, text);
        const Ref<SceneObject> object(&card->Object());
        Show(object->Find("Front"), false);
        FaceDownCards.push_back(object);
        Delay(object, 0.3f + 0.5f * static_cast<float>(FaceDownCards.size()), [self = Ref<GachaPacksPanel>(this), object] {
            if (self) self->FlipCard(object);
        });
    }
}
void GachaPacksPanel::FlipCard(const Ref<SceneObject>& card) {
    if (std::erase(FaceDownCards, card) == 0) return;
    PlayEffect(CSFX::Type::sfx_gravellon_card_select_01);
    const auto widen = [card](float width) { card->SetLocalScale({width, 1, 1}); };
    TweenValue(card, 1.0f, 0.02f, 0.14f, widen).Eased(Ease::InSine).Then([card, widen] {
        Show(card->Find("Back"), false);
        Show(card->Find("Front"), true);
        TweenValue(card, 0.02f, 1.0f, 0.22f, widen).Eased(Ease::OutBack);
    });
}
void GachaPacksPanel::OnOpenedOk() {
    MenuSounds::PlayClick();
    if (FaceDownCards.empty()) return Show(opened, false);
    for (const auto& card : std::vector(FaceDownCards)) FlipCard(card);
}
} // namespace Gacha

using namespace Gacha;
DESCRIBE(GachaPackItem, nameText, priceText, contentText, saleText, coin)
DESCRIBE_ACTIONS(GachaPackItem, OnOpenClick)
DESCRIBE(GachaPacksPanel, gachaPackPrefab, gridLayoutGroup, cardPrefab, otherCardPrefab, cards, noCards, forWhom, opened,
         openedCards, openedCardPrefab, openedName)
DESCRIBE_ACTIONS(GachaPacksPanel, OnOpenedOk)
