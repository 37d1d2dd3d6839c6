#include "server/Gate.h"

#include <gtest/gtest.h>

namespace {
const std::string Request =
    "GET /online HTTP/1.1\r\nHost: a\r\nupgrade: websocket\r\nSec-WebSocket-Extensions: permessage-deflate\r\n"
    "sec-websocket-key:  dGhlIHNhbXBsZSBub25jZQ==\r\nCookie: a=b\r\n\r\n";
std::string Frame(unsigned char kind, unsigned char size, const std::string& longer = "", const std::string& text = "") {
    return std::string{static_cast<char>(kind), static_cast<char>(size)} + longer + "mask" + text;
}
} // namespace

TEST(GateForPhones, LetsSoundFramesPassInPartsOfAnySize) {
    const std::string frames =
        Frame(0x82, 0x85, "", "abcde") + Frame(0x02, 0xfe, std::string("\1\0", 2), std::string(256, 'x')) + Frame(0x89, 0x80) +
        Frame(0x80, 0xff, std::string("\0\0\0\0\0\1\0\0", 8), std::string(65536, 'y')) + Frame(0x88, 0x82, "", "\3\350");
    const std::string all = Request + frames;
    for (const size_t part : {size_t{1}, size_t{13}, all.size()}) {
        FromBrowser browser;
        std::string given, passed;
        for (size_t at = 0; at < all.size(); at += part) {
            given += all.substr(at, part);
            ASSERT_TRUE(browser.Pass(given, passed)) << at;
        }
        const size_t end = passed.find("\r\n\r\n") + 4;
        EXPECT_EQ(passed.substr(end), frames);
        EXPECT_NE(passed.find("dGhlIHNhbXBsZSBub25jZQ=="), std::string::npos);
        EXPECT_EQ(passed.find("deflate"), std::string::npos) << "a packet of some bytes could fill the memory";
    }
}

TEST(GateForPhones, StopsWhatWouldHarmTheMessageServer) {
    const std::pair<const char*, std::string> packets[] = {
        {"a length below zero", Frame(0x82, 0xff, std::string(8, '\xff'))},
        {"longer than any message", Frame(0x82, 0xff, std::string("\0\0\0\0\1\0\0\0", 8))},
        {"packed", Frame(0xc2, 0x85, "", "abcde")},
        {"not masked", std::string("\x82\x05"
                                   "abcdefghij")},
        {"a long goodbye", Frame(0x88, 0xfe, "\1\1")},
        {"an unknown kind", Frame(0x83, 0x80)},
        {"a second request", Request},
    };
    for (const auto& [what, packet] : packets) {
        FromBrowser browser;
        std::string given = Request + Frame(0x82, 0x81, "", "a"), passed;
        ASSERT_TRUE(browser.Pass(given, passed));
        const size_t sound = passed.size();
        given = packet;
        EXPECT_FALSE(browser.Pass(given, passed)) << what;
        EXPECT_EQ(passed.size(), sound) << what;
    }
    const std::string requests[] = {
        "POST / HTTP/1.1\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n", "GET / HTTP/1.1\r\nHost: a\r\n\r\n",
        "GET / HTTP/1.1\r\nSec-WebSocket-Key: dGhlIHNhbXBsZ\n\nb25jZQ=\r\n\r\n", std::string(9000, 'a')};
    for (std::string request : requests) {
        std::string passed;
        EXPECT_FALSE(FromBrowser().Pass(request, passed)) << request.substr(0, 100);
        EXPECT_EQ(passed, "");
    }
}
