#include <gtest/gtest.h>

#include "foundation/JSON.h"

TEST(JsonTexts, AreReadLenientlyAndWrittenBack) {
    const struct {
        const char *Text, *Result; // `Result` is the text written back, or the error message
    } cases[] = {
        {R"({"a":1,"b":[true,null,"x"],"c":{}})", R"({"a":1,"b":[true,null,"x"],"c":{}})"},
        {R"({"a":[],"b":[[1],{"c":[]}]})", R"({"a":[],"b":[[1],{"c":[]}]})"},
        {" \n{ \"a\" : 3000000000, \"b\": 1.5, \"c\": -7 } and more", R"({"a":3e+09,"b":1.5,"c":-7})"},
        {R"({"a":1,"b":0,"a":2})", R"({"a":2,"b":0})"},
        {R"({"a" "b"})", R"({"a":"b"})"},
        {R"({"a":"a\"b"})", R"({"a":"a\"b"})"},
        {R"({"a":1 2})", "JSON error: numbers can be only values"},
        {R"({"a":tru})", "JSON error: invalid syntax (did you expect 'true'?)"},
        {R"({"a":#})", "JSON error: unexpected symbol :: #"},
        {R"({"a":1)", "JSON error: the text ends too early"},
        {R"({"a":"b)", "JSON error: a text has no end"},
        {"[1]", "JSON error: unexpected list"},
        {"", "JSON error: the text ends too early"},
    };
    for (const auto& [text, result] : cases) {
        std::string got;
        try {
            got = JSON(text).ToString();
        } catch (const std::exception& error) { got = error.what(); }
        EXPECT_EQ(got, result) << text;
    }
}

TEST(JsonTexts, AreBuiltAndLookedUp) {
    JSON sides, side;
    side.Add("Name", JSON::From(std::string("Harbour")));
    side.Add("Rate", JSON::From(2.9f));
    sides.Add(side);
    EXPECT_EQ(sides.ToString(), R"([{"Name":"Harbour","Rate":2.9}])");
    EXPECT_EQ(sides[0]["Rate"].AsInt(), 2);
    EXPECT_EQ(sides[0]["None"].AsString(), "");
    EXPECT_FALSE(side.ContainsKey("None"));
    EXPECT_EQ(side.GetObjectKeyAtIndex(1), "Rate");
    EXPECT_EQ(side.GetJsonObjectAtIndex(2).Value().AsString(), "");
    EXPECT_ANY_THROW(side.Add("Name", JSON()));
    EXPECT_ANY_THROW(side.Add(JSON()));
    EXPECT_ANY_THROW(sides["Name"]);
    EXPECT_ANY_THROW(sides[1]);
    EXPECT_ANY_THROW(side["Name"].AsInt());
}
