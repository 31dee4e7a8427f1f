// Lists the encoded and the Chinese texts of the sources for translators, and writes translated copies.

#include "tables/TextTool.h"

#include <cstdio>
#include <exception>
#include <string_view>

// Runs the one command named after the project folder. With a wrong number of arguments the
// command stays empty, matches nothing and falls through to the usage and exit code 2, as an
// unknown command does. The tool is made first, so an exception from its constructor gives 1
// instead.
int main(int argc, char** argv) {
    std::string_view command = argc == 3 ? argv[2] : "";
    try {
        const sorvane::RegexTool tool(argc == 3 ? argv[1] : "");
        if (command == "list-base64") return tool.GenOutputCSV_B64(), 0;
        if (command == "list-utf8") return tool.GenOutputCSV_UTF8(), 0;
        if (command == "list-chinese") return tool.GenOutputCsv_Regular(), 0;
        if (command == "apply-base64") return tool.SetFromCSV_B64(), 0;
        if (command == "apply-utf8") return tool.SetFromCSV_utf8(), 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "texttool: %s\n", error.what());
        return 1;
    }
    std::fprintf(stderr, "usage: texttool PROJECT_FOLDER list-base64|list-utf8|list-chinese|apply-base64|apply-utf8\n");
    return 2;
}
