#include "platform/online/Servers.h"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "platform/application/Application.h"

Servers::Servers() {
    const int port = 20000 + getpid() % 20000;
    Folder = (std::filesystem::temp_directory_path() / ("cricket-servers-" + std::to_string(getpid()))).string();
    Address = "127.0.0.1:" + std::to_string(port);
    std::filesystem::create_directories(Folder);
    std::ofstream(Folder + "/settings") << "port=" << port << " workers=2\n";
    const std::string serve = TestsFolder() + "/../serve", settings = Folder + "/settings", log = Folder + "/log",
                      worker = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "worker";
    if ((Process = fork()) == 0) {
        setpgid(0, 0);
        setenv("SERVER_DATA", Folder.c_str(), 1);
        setenv("WORKER", worker.c_str(), 1);
        if (!freopen(log.c_str(), "w", stdout) || !freopen(log.c_str(), "a", stderr)) _exit(1);
        execl(serve.c_str(), serve.c_str(), settings.c_str(), "127.0.0.1", nullptr);
        _exit(1);
    }
    setpgid(Process, Process);
    Options options = Application::Asked();
    options.Server = Address;
    Application::Ask(options);
}
Servers::~Servers() {
    if (testing::Test::HasFailure()) std::fputs((std::ostringstream() << std::ifstream(Folder + "/log").rdbuf()).str().c_str(), stderr);
    kill(-Process, SIGTERM);
    waitpid(Process, nullptr, 0);
    std::filesystem::remove_all(Folder);
}

bool WaitInReality(const std::function<bool()>& holds, double seconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end) return false;
        Application::StepFrame();
        usleep(2000);
    }
    return true;
}
