// The game modes. The mode determines which rules and data apply.
#pragma once
#include "platform/core/NamedEnum.h"

NAMED_ENUM(CGameFSM_EGameMode, None, QuickMatch, CareerMode, Multiplayer, Test, Store, CardDeckManagement, DailyObjective,
           WorldTour, ManageTeam, Nets, NetworkLoading, WorldCup, HowToPlay, OnlyBatting, U19QuickMatch, LiveScenario, Tutorial,
           QPLTournament, SkillMatch, CareerModeCompleteMatch, MatchOfTheDay, LiveChallenge, ZRTVault, ZRTAcademy,
           FlashbackSuperOver, CustomSuperOver, VPLMultiplayer, TestMatch, WorldCup23)
