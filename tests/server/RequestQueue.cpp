#include "server/ReceivedRequestQueue.h"

#include <gtest/gtest.h>

TEST(Questions, OfOneDeviceStandInNobodysWay) {
    ReceivedRequestQueue questions;
    int refused = 0;
    for (int i = 0; i < 60'000; ++i) refused += !questions.Add({"flood", std::to_string(i), "", ""});
    EXPECT_GT(refused, 59'900);
    for (const char* device : {"ann", "bob"})
        for (const char* request : {"first", "second"}) EXPECT_TRUE(questions.Add({device, request, "", ""}));
    std::string served;
    for (int i = 0; i < 7; ++i) {
        const auto next = questions.Next({});
        served += next->Device + " " + next->Request + ", ";
    }
    EXPECT_EQ(served, "flood 0, ann first, bob first, flood 1, ann second, bob second, flood 2, ");
    EXPECT_TRUE(questions.Add({"flood", "again", "", ""})); // a request was taken out, so the queue has room again
    const std::string large(1 << 20, 'a');
    refused = 0;
    for (int i = 0; i < 10; ++i) refused += !questions.Add({"large", "", large, ""});
    EXPECT_GT(refused, 0);
    ReceivedRequestQueue busy; // over time it serves more than it can hold at once
    for (int i = 0; i < 300; ++i) ASSERT_TRUE(busy.Add({"ann", "", large, ""}) && busy.Next({})) << i;

    std::stop_source end;
    end.request_stop();
    EXPECT_FALSE(questions.Next(end.get_token()));
}
