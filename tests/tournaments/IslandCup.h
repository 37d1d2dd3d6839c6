// A new cup for tests, written like the files in assets/cups/.
#pragma once
#include "tournaments/Tournaments.h"

// The cup has four teams. The first one of the table goes straight to the final; second and third play for the other place.
inline constexpr const char* IslandCupXml =
    R"(<CupPlan Key="ISLAND_CUP" Place="7" Name="Island Cup" Title="ISLAND-CUP" Begins="2024-07-01">
  <Groups> <Item>40010, 40011, 40012, 40015</Item> </Groups>
  <Rounds>
    <Item Name="Eliminator"> <Matches> <Item Home="2" Away="3"/> </Matches> </Item>
    <Item Name="Final"> <Matches> <Item Home="1" Away="W1"/> </Matches> </Item>
  </Rounds>
</CupPlan>)";
inline void AddIslandCup() {
    if (!Tournaments::FindCupByKey("ISLAND_CUP")) Tournaments::AddCup("island-cup.xml", IslandCupXml);
}
