#include "server/ReceivedRequestQueue.h"

#include <gtest/gtest.h>

#include <thread>

TEST(Questions, OfOneDeviceStandInNobodysWay) {
    ReceivedRequestQueue questions;
    int refused = 0;
    for (int i = 0; i < 60'000; ++i) refused += !questions.Add({"flood", std::to_string(i), "", ""});
    EXPECT_GT(refused, 59'900);
    for (const char* device : {"ann", "bob"})
        for (const char* request : {"first", "second"}) EXPECT_TRUE(questions.Add({device, request, "", ""}));
    std::string served;
    for (int i = 0; i < 9; ++i)
        if (const auto next = questions.Next({}); next->Device != "flood") served += next->Device + " " + next->Request + ", ";
    EXPECT_EQ(served, "ann first, bob first, ann second, bob second, ");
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

// Each request of the others takes three milliseconds.
TEST(Questions, OfHundredsOfDevicesStandInNobodysWay) {
    ReceivedRequestQueue questions;
    std::stop_source end;
    end.request_stop();
    const auto countUntilAnswered = [&](const std::string& device) {
        questions.Add({device, "", "", ""});
        int count = 1;
        for (; questions.Next({})->Device != device; ++count) std::this_thread::sleep_for(std::chrono::milliseconds(3));
        questions.Next(end.get_token()); // the request is answered
        return count;
    };
    EXPECT_EQ(countUntilAnswered("ann"), 1);
    for (const char* request : {"first", "second", "third"})
        for (int i = 0; i < 100; ++i) questions.Add({"busy " + std::to_string(i), request, "", ""});
    EXPECT_LE(countUntilAnswered("ann"), 2) << "she was here before the others";
    EXPECT_LE(countUntilAnswered("bob"), 201) << "he need not wait until all 300 are answered";
    for (int i = 0; i < 100; ++i) questions.Add({"new " + std::to_string(i), "", "", ""});
    for (const char* device : {"ann", "bob", "ann", "bob"}) EXPECT_LE(countUntilAnswered(device), 2) << device;
}
