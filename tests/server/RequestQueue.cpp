#include "server/ReceivedRequestQueue.h"

#include <gtest/gtest.h>

#include <ctime>
#include <thread>

TEST(Questions, OfOneDeviceStandInNobodysWay) {
    ReceivedRequestQueue questions;
    int refused = 0;
    for (int i = 0; i < 60'000; ++i) refused += !questions.Add({"flood", std::to_string(i), "", ""});
    EXPECT_GT(refused, 59'900);
    for (const char* device : {"ann", "bob"})
        for (const char* request : {"first", "second"}) EXPECT_TRUE(questions.Add({device, request, "", ""}));
    std::set<std::string> served; // in any order: on a busy machine one device may have taken more of the processor's time
    for (int i = 0; i < 9; ++i)
        if (const auto next = questions.Next({}); next->Device != "flood") served.insert(next->Device + " " + next->Request);
    EXPECT_EQ(served, (std::set<std::string>{"ann first", "ann second", "bob first", "bob second"}));
    EXPECT_TRUE(questions.Add({"flood", "again", "", ""})); // a request was taken out, so the queue has room again
    const std::string large(1 << 20, 'a');
    refused = 0;
    for (int i = 0; i < 10; ++i) refused += !questions.Add({"large", std::to_string(i), large, ""});
    EXPECT_GT(refused, 0);
    ReceivedRequestQueue busy; // over time it serves more than it can hold at once
    for (int i = 0; i < 300; ++i) ASSERT_TRUE(busy.Add({"ann", "", large, ""}) && busy.Next({})) << i;

    std::stop_source end;
    end.request_stop();
    EXPECT_FALSE(questions.Next(end.get_token()));
}

TEST(Questions, ThatAreSentAgainAreAnsweredOnce) {
    ReceivedRequestQueue questions;
    for (const char* reply : {"1", "1", "2", "1"}) EXPECT_TRUE(questions.Add({"ann", "Now", "[]", reply}));
    EXPECT_EQ(questions.Next({})->ReplySubject + questions.Next({})->ReplySubject, "12");
    std::stop_source end;
    end.request_stop();
    EXPECT_FALSE(questions.Next(end.get_token()));
    EXPECT_TRUE(questions.Add({"ann", "Now", "[]", "1"})); // the answer was lost
    EXPECT_EQ(questions.Next({})->ReplySubject, "1");
}

TEST(Questions, ThatTakeLongWaitUntilNobodyElseDoes) {
    ReceivedRequestQueue questions;
    for (const char* device : {"ann", "bob"}) questions.Add({device, "", "", ""});
    questions.Postpone(*questions.Next({}));
    questions.Add({"cid", "", "", ""});
    questions.Add({"ann", "", "", ""}); // sent again
    for (const char* device : {"bob", "cid", "ann"}) {
        const auto next = questions.Next({});
        EXPECT_EQ(next->Device, device);
        EXPECT_EQ(next->IsPostponed, next->Device == "ann");
    }
    std::stop_source end;
    end.request_stop();
    EXPECT_FALSE(questions.Next(end.get_token()));
}

TEST(Questions, ThatTakeLongHaveATurnEvenIfSomebodyAlwaysWaits) {
    ReceivedRequestQueue questions;
    questions.Add({"ann", "", "", ""});
    questions.Postpone(*questions.Next({}));
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    std::string device;
    for (int i = 0; device != "ann" && std::chrono::steady_clock::now() < end; ++i) {
        questions.Add({"bob", "", "", std::to_string(i)});
        device = questions.Next({})->Device;
    }
    EXPECT_EQ(device, "ann");
}

class QuestionsOfHundreds : public testing::Test {
protected:
    ReceivedRequestQueue Questions;
    std::stop_source End;
    QuestionsOfHundreds() { End.request_stop(); }
    // Answers requests until it is this device's turn, and returns their number. `work` is what each of the others takes.
    int CountUntilAnswered(const std::string& device, void (*work)()) {
        Questions.Add({device, "", "", ""});
        int count = 1;
        for (; Questions.Next({})->Device != device; ++count) work();
        Questions.Next(End.get_token()); // the request is answered
        return count;
    }
    void AddOthers(const std::string& name, const std::vector<const char*>& requests) {
        for (const char* request : requests)
            for (int i = 0; i < 100; ++i) Questions.Add({name + std::to_string(i), request, "", ""});
    }
    static void Calculate() { // three milliseconds of the processor's time
        for (const auto end = std::clock() + 3 * CLOCKS_PER_SEC / 1000; std::clock() < end;) {}
    }
    static void WaitForDisk() { std::this_thread::sleep_for(std::chrono::milliseconds(3)); }
};
TEST_F(QuestionsOfHundreds, StandInNobodysWay) {
    EXPECT_EQ(CountUntilAnswered("ann", Calculate), 1);
    AddOthers("busy ", {"first", "second", "third"});
    EXPECT_LE(CountUntilAnswered("ann", Calculate), 2) << "she was here before the others";
    EXPECT_LE(CountUntilAnswered("bob", Calculate), 201) << "he need not wait until all 300 are answered";
    AddOthers("new ", {""});
    for (const char* device : {"ann", "bob", "ann", "bob"}) EXPECT_LE(CountUntilAnswered(device, Calculate), 2) << device;
}
TEST_F(QuestionsOfHundreds, LetNobodyWaitWhoseAnswerTheDiskHasDelayed) {
    const auto answer = [&](int count, void (*work)()) {
        int payers = 0;
        for (int i = 0; i < count; ++i, work()) payers += Questions.Next({})->Device.starts_with("payer");
        Questions.Next(End.get_token()); // the last request is answered
        return payers;
    };
    const auto pay = [&] {
        for (int i = 0; i < 5; ++i) Questions.Add({"payer " + std::to_string(i), "", "", ""});
    };
    AddOthers("player ", {"first"});
    answer(100, [] {});
    pay();
    answer(5, WaitForDisk);
    pay();
    AddOthers("player ", {"second"});
    EXPECT_GE(answer(5, [] {}), 3); // not 5: on a busy machine one may have taken more of the processor's time
}
