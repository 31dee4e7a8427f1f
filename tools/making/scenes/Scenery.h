#pragma once

#include <string>
#include <string_view>

#include "../things/Brush.h"

namespace making {

enum class Hour { Dawn, Day, Dusk, Night, Mist, Storm };

struct Spot {
    double X, Y;
};

// A scene in the making: a square of 1000 units whose colours follow the hour. What shines by itself is added last, above everything else.
class Scenery {
public:
    // A place that no story fills shows the people who belong there.
    Scenery(Hour hour, unsigned seed, bool isStory) : hour_(hour), seed_(seed * 2654435761u + 12345), isStory_(isStory) {}

    bool IsStory() const { return isStory_; }

    bool IsDark() const { return hour_ == Hour::Night || hour_ == Hour::Dusk; }
    // A colour in the light of the hour; what is far away (up to 1) fades into the air.
    std::string Lit(std::string_view colour, double distance = 0) const;
    // From min up to max, the same for the same seed.
    double Any(double min, double max);

    void Box(double x, double y, double width, double height, std::string_view colour, double corner = 0, double distance = 0);
    void Shape(std::string_view path, std::string_view colour, double distance = 0);
    void Line(std::string_view path, std::string_view colour, double width);
    void Round(double x, double y, double radius, double height, std::string_view colour);
    // A dark or light veil that comes and goes: from the top of the box to its bottom.
    void Veil(double x, double y, double width, double height, std::string_view colour, double above, double below);
    // A sign as a thing of the scene, standing on its lower edge.
    void Thing(std::string_view sign, double x, double floor, double scale, const Look& look = {}, double angle = 0);
    // Somebody in the words of content/artwork/People.txt, so high and with the feet on the floor.
    void Person(std::string_view words, double x, double floor, double height);
    // Words on a board, around x.
    void Write(double x, double y, double size, std::string_view words, std::string_view colour = "#ffe7a8");
    void Add(std::string_view svg) { svg_ += svg; }

    // What shines: a light without edge, and anything else above all.
    void Glow(double x, double y, double radius, std::string_view colour, double opacity);
    // The same as SVG, for a light that stands behind others.
    std::string Light(double x, double y, double radius, std::string_view colour, double opacity);
    void AddLight(std::string_view svg) { lights_ += svg; }
    // What is added from here on stands before the lights.
    void EndPlace() {
        svg_ += lights_;
        lights_.clear();
    }

    // Parts of a place.
    void Sky();
    void Skyline(double ground, double height, double distance);
    void Hills(double ground, double height, std::string_view colour, double distance);
    void Water(double top, double bottom);
    void Trees(double ground, double from, double to, double size, int count, double distance = 0);
    // An old house of the city. Its ground floor, if it has a name, is a shop.
    void House(double x, double ground, double width, double height, std::string_view colour, std::string_view shop = "");
    void Neon(double x, double y, std::string_view text, std::string_view colour, double size, bool isUpright = true);
    void Street(double top, std::string_view colour = "#6d6a7d");
    void Lanterns(Spot from, Spot to, int count, double size);
    void Lamp(double x, double ground, double height);
    // An inner wall with its floor, and a window to the city.
    void Room(std::string_view wall, std::string_view panel, std::string_view floor, double ground);
    void Window(double x, double y, double width, double height, std::string_view frame = "#7a5232");
    void HangingLamp(double x, double y, std::string_view colour = "#2f8f78");

    std::string Svg() const { return svg_ + lights_; }

private:
    std::string Id() { return "s" + std::to_string(++ids_); }

    Hour hour_;
    unsigned seed_;
    bool isStory_;
    int ids_ = 0, people_ = 0;
    std::string svg_, lights_;
};

}  // namespace making
