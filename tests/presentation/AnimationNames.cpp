#include "Play.h"
#include "platform/animation/Animator.h"
#include "presentation/CHashId.h"

TEST(AnimationNames, fill_the_table_of_hashes) {
    const CHashId table;
    EXPECT_EQ(table.FL_sfielder_forward_walk, 0); // never given a text
    EXPECT_EQ(table.FL_sfielder_crouch_alert, 0);
    EXPECT_EQ(table.BT_NSStateStart, table.BT_StateNSStart);
    EXPECT_EQ(table.WK_StateStart, table.WK_sIdleHash);
    EXPECT_EQ(table.FL_tfielder_idle, AnimationName("FL_tIdle").Hash);
    EXPECT_EQ(table.UM_Umpire_alert, AnimationName("UM_tumpire_alert").Hash);
    EXPECT_EQ(table.BT_StateStart, AnimationName("Base Layer.Start").Hash);
    EXPECT_EQ(AnimationName("foobar").Hash, static_cast<int>(0xbf9cf968)); // records and saves hold such numbers
}
