// The developers' console: typed commands and buttons that change a running match.
#pragma once
#include <deque>

class Console {
public:
    using CommandWords = std::vector<std::string>; // the words of a typed line; the first is the command
    static Console& Instance();
    void AddTextCommand(std::string word, std::string help, std::function<void(const CommandWords&)> handler);
    void AddButton(std::string label, std::function<void()> handler);
    void RunCommand(std::string line); // runs each command whose name is the first word of the line, in upper or lower case
    void Write(std::string line);

    struct ConsoleCommand {
        std::string Name, Help;
        std::function<void(const CommandWords&)> Handler;
    };
    struct ConsoleButton {
        std::string Label;
        std::function<void()> Handler;
    };
    std::vector<ConsoleCommand> AvailableTextCommands;
    std::vector<ConsoleButton> Buttons;
    std::deque<std::string> Output; // the last 200 lines

private:
    Console();
};
