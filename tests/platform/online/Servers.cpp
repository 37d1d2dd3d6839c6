/*
 * Runs real server processes for a test. The constructor writes one settings file, starts a
 * process for each machine and points the application's options at the first address. Start puts
 * the server in a process group of its own, so that Stop can signal it together with its workers,
 * and a stopped machine can start again under the same index with the same address and data path.
 * The destructor stops the processes before it deletes the folder that holds their files.
 */
#include "platform/online/Servers.h"

#include <csignal>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "platform/application/Application.h"

TestServers::TestServers(int machines) {
    Folder = (std::filesystem::temp_directory_path() / ("cricket-servers-" + std::to_string(getpid()))).string();
    const std::string settings = Folder + "/settings", network = "127." + std::to_string(1 + getpid() / 250 % 250) + "." +
                                                                 std::to_string(1 + getpid() % 250) + ".";
    std::filesystem::create_directories(Folder);
    std::ofstream file(settings);
    file << "workers=2 secret=test database=sqlite3://" << Folder << "/players.sqlite machines='";
    for (int i = 1; machines > 1 && i <= machines; ++i) file << network << i << " ";
    // The stream stays open while the servers start, so without the flush they could read an
    // incomplete file.
    file << "'\n" << std::flush;
    for (int i = 1; i <= machines; ++i) {
        ProcessIds.push_back(0);
        ServerMachineAddresses.push_back(network + std::to_string(i));
        Start(static_cast<size_t>(i - 1));
    }
    Options options = Application::Arguments();
    options.ServerAddress = ServerMachineAddresses[0];
    Application::SetArguments(options);
}
void TestServers::Start(size_t machine) {
    const std::string serve = TestsFolder() + "/../serve", settings = Folder + "/settings",
                      data = Folder + "/" + std::to_string(machine + 1), log = data + ".log",
                      worker = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "worker";
    const int process = fork();
    if (process == 0) {
        setpgid(0, 0);
        prctl(PR_SET_PDEATHSIG, SIGTERM); // ends the server if the test is killed because it takes too long
        setenv("SERVER_DATA", data.c_str(), 1);
        setenv("WORKER", worker.c_str(), 1);
        setenv("PATH", "/usr/local/bin:/usr/bin:/bin", 1); // the PATH of an ordinary user, without the folders that only root has
        if (!freopen(log.c_str(), "w", stdout) || !freopen(log.c_str(), "a", stderr)) _exit(1);
        execl(serve.c_str(), serve.c_str(), settings.c_str(), ServerMachineAddresses[machine].c_str(), nullptr);
        _exit(1);
    }
    // Parent and child both set the group, because either may run first after the fork.
    setpgid(process, process);
    ProcessIds[machine] = process;
}
void TestServers::Stop(size_t machine, int how) {
    // The id becomes 0, so a second Stop does nothing; kill with -0 would signal the test's own
    // group.
    if (const int process = std::exchange(ProcessIds[machine], 0)) {
        kill(-process, how);
        waitpid(process, nullptr, 0);
        // waits for the workers, which still close their files
        for (int i = 0; i < 500 && kill(-process, 0) == 0; ++i) usleep(10'000);
    }
}
TestServers::~TestServers() {
    for (size_t i = 0; i < ProcessIds.size(); ++i) {
        if (testing::Test::HasFailure())
            std::fputs(
                (std::ostringstream() << std::ifstream(Folder + "/" + std::to_string(i + 1) + ".log").rdbuf()).str().c_str(),
                stderr);
        Stop(i, SIGTERM);
    }
    std::filesystem::remove_all(Folder);
}

bool WaitInRealTime(const std::function<bool()>& holds, double seconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end) return false;
        Application::StepFrame();
        usleep(2000);
    }
    return true;
}
