/*
 * Gathers the orders for all pictures first and then composes and draws them in parallel, each
 * into its own file under the content folder. The folder is the first argument, or "content" if
 * there is none. An exception that reaches main ends the program with its message and exit code 1.
 */
#include <exception>
#include <filesystem>
#include <iostream>

#include "../common/Making.h"
#include "../people/Cast.h"
#include "Composition.h"

// Draws all pictures of places: make_scenes CONTENT_FOLDER
int main(int count, char** arguments) try {
    const std::filesystem::path content = count > 1 ? arguments[1] : "content";
    const people::Cast cast(content);
    making::Orders orders;
    making::AddBackgrounds(orders);
    making::AddStories(orders);
    making::AddEvents(orders);
    // The list must be complete before this starts: the workers hold references into it, and a
    // later push_back could move the orders away under them. The cast is shared too and is only
    // read.
    making::InParallel(static_cast<int>(orders.size()), [&](int i) {
        const making::Order& order = orders[i];
        making::DrawSvg(making::Compose(order.What, cast, order.How, order.Pixels), content / order.Path);
    });
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
