// Runs each bench in a process of its own: it finds the program as it begins, whatever another one loaded or left.
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <iostream>
#include <sstream>

#include "platform/base/text.h"

namespace {
struct Reporter : benchmark::ConsoleReporter {
    bool isFirst = true;  // it prints what stands above the figures

    Reporter() : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_Color : OO_None) {}
    bool ReportContext(const Context& context) override {
        constexpr std::size_t kNameWidth = 60;
        if (isFirst) ConsoleReporter::ReportContext(context);
        // Set after the base call, which sets both members itself. Each child knows only its own
        // name, so a fixed width keeps the columns in line, and only the first child prints the
        // header.
        name_field_width_ = kNameWidth;
        printed_header_ = !isFirst;
        return true;
    }
};

void Set(std::string flag) {
    std::string program = "benches";
    char* arguments[] = {program.data(), flag.data(), nullptr};
    int count = 2;
    benchmark::Initialize(&count, arguments);
}

std::vector<std::string> Names() {
    std::ostringstream names;
    benchmark::ConsoleReporter reporter;
    reporter.SetOutputStream(&names);
    Set("--benchmark_list_tests=true");
    benchmark::RunSpecifiedBenchmarks(&reporter);
    // Children inherit the flags, and with this one still on they would list names instead of
    // running.
    Set("--benchmark_list_tests=false");
    return Split(Trim(names.str()), '\n');
}
}  // namespace

int main(int argc, char** argv) {
    // Looked up before Initialize, which takes the flags it knows out of argv.
    const bool isListing = std::any_of(argv, argv + argc, [](std::string_view each) {
        return each.starts_with("--benchmark_list_tests") && !each.ends_with("=false");
    });
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    if (isListing) {
        benchmark::RunSpecifiedBenchmarks();
        return 0;
    }
    Reporter reporter;
    int result = 0;
    for (const std::string& name : Names()) {
        const pid_t child = fork();
        if (child == 0) {
            // Anchored at both ends, or ParseAlone would also run ParseAloneIntoNewMessages.
            benchmark::RunSpecifiedBenchmarks(&reporter, "^" + name + "$");
            std::cout.flush();
            // Leaves without running the destructors of globals or the exit handlers, hence the
            // flush by hand.
            _exit(0);
        }
        reporter.isFirst = false;
        // Stays -1 if waitpid fails, which then counts as broken off.
        int status = -1;
        waitpid(child, &status, 0);
        if (status == 0) continue;
        std::cerr << name << " broke off\n";
        result = 1;
    }
    return result;
}
