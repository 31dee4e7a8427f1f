#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Ref.h"
#include "engine/services/WebView.h"

namespace sorvane {

class UIElement;

// The texts and links of a web page, for devices that have no web view.
class TextPage : public WebView {
public:
    struct Part {
        enum class Kind { Heading, Text, Link } What = Kind::Text;
        std::string Text, Address;  // the address of a link
    };
    static std::vector<Part> Read(std::string_view html);

    // The panel is the one of "GameAnnoucement", whose heading, text and link are copied for each part of the page.
    explicit TextPage(UIElement& panel);
    ~TextPage() override;

    void Load(const std::string& address) override;

private:
    void Fill(const std::vector<Part>& parts);
    void Follow(const std::string& address) const;

    Ref<UIElement> panel_;
    int request_ = 0;
};

}  // namespace sorvane
