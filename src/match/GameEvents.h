#pragma once

// Events that the toss page sends to the characters who perform the toss in the stadium.
struct GameEvents {
    static Listeners<> onUserTossEvent, onUserBattingEvent, onUserNotBattingEvent, OnUserSkipsStadiumCutsceneEvent;
    static void UserTossEvent() { onUserTossEvent(); }
    static void UserBattingEvent() { onUserBattingEvent(); } // the user bats first; in an online match, player A
    static void UserNotBattingEvent() { onUserNotBattingEvent(); }
    static void UserSkipsStadiumCutsceneEvent() { OnUserSkipsStadiumCutsceneEvent(); }
};
