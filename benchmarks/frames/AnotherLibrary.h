#pragma once

#ifdef HAS_SFML
#include <SFML/Graphics.hpp>

#include <map>
#include <memory>

#include "ProgramWindow.h"
#include "display/Image.h"
#include "display/text/TextField.h"

namespace poker {

// The same pictures and texts, each in its place, for another library, in a window of the same kind. It is
// spared masks, filters, and what stretches only in its middle.
class Copy {
public:
    // What passes the test moves, with all that it holds.
    explicit Copy(GpuStage& stage, const std::function<bool(const DisplayObject&)>& isMoving) {
        add(stage, false, isMoving);
    }

    // Once the original's window is closed: there is one way to the GPU at a time.
    void draw(benchmark::State& state) const {
        sf::RenderWindow target(sf::VideoMode(ProgramWindow::WIDTH, ProgramWindow::HEIGHT), "",
                                sf::Style::None, sf::ContextSettings(0, 0, samples_));
        sf::Font font;
        font.loadFromFile("/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        std::map<const GpuPixels*, sf::Texture> sheets;
        std::vector<std::unique_ptr<sf::Drawable>> drawn;
        std::vector<sf::Transformable*> moving;
        for (const Piece& piece : pieces_) {
            if (!piece.sheet) {
                drawn.push_back(std::make_unique<sf::Text>(piece.text, font, piece.textSize));
                continue;
            }
            sf::Texture& sheet = sheets[piece.sheet];
            if (sheet.getSize().x == 0) {
                sheet.create(piece.sheetSize.x, piece.sheetSize.y);
                sheet.setSmooth(true);
            }
            auto sprite = std::make_unique<sf::Sprite>(sheet, piece.part);
            if (piece.isMoving) moving.push_back(sprite.get());
            drawn.push_back(std::move(sprite));
        }
        float angle = 0;
        for (auto _ : state) {
            angle += 0.01F;
            for (sf::Transformable* one : moving)
                one->setPosition(std::sin(angle), std::cos(angle));
            target.clear();
            for (std::size_t i = 0; i < drawn.size(); ++i)
                target.draw(*drawn[i], pieces_[i].place);
            target.display();
            glFinish();
        }
        state.counters["samples"] = target.getSettings().antialiasingLevel;
    }

private:
    struct Piece {
        sf::Transform place;
        bool isMoving = false;
        const GpuPixels* sheet = nullptr; // none: a text
        sf::Vector2u sheetSize;
        sf::IntRect part;
        sf::String text;
        unsigned textSize = 0;
    };

    void add(DisplayObject& object, bool isMoving, const std::function<bool(const DisplayObject&)>& moves) {
        if (object.isHidden()) return;
        isMoving = isMoving || moves(object);
        const double scale = ProgramWindow::HEIGHT / Screen::STAGE_HEIGHT;
        const Matrix at = Matrix{scale, 0, 0, scale, 0, 0} * object.globalTransform();
        sf::Transform place(static_cast<float>(at.a), static_cast<float>(at.c), static_cast<float>(at.tx),
                            static_cast<float>(at.b), static_cast<float>(at.d), static_cast<float>(at.ty), 0,
                            0, 1);
        if (const auto* image = dynamic_cast<Image*>(&object)) {
            const Texture& texture = *image->texture();
            const GpuPixels& pixels = *texture.pixels();
            const Point start = texture.uv(0, 0);
            const Point end = texture.uv(1, 1);
            const sf::IntRect part(
                static_cast<int>(std::min(start.x, end.x) * pixels.width()),
                static_cast<int>(std::min(start.y, end.y) * pixels.height()),
                std::max(1, static_cast<int>(std::abs(end.x - start.x) * pixels.width())),
                std::max(1, static_cast<int>(std::abs(end.y - start.y) * pixels.height())));
            const Rectangle bounds = object.localBounds();
            place.scale(static_cast<float>(bounds.width) / static_cast<float>(part.width),
                        static_cast<float>(bounds.height) / static_cast<float>(part.height));
            const sf::Vector2u size(static_cast<unsigned>(pixels.width()),
                                    static_cast<unsigned>(pixels.height()));
            pieces_.push_back({place, isMoving, &pixels, size, part, {}, 0});
        } else if (const auto* field = dynamic_cast<TextField*>(&object); field && !field->text().empty()) {
            const std::string& text = field->text();
            pieces_.push_back({.place = place,
                               .text = sf::String::fromUtf8(text.begin(), text.end()),
                               .textSize = static_cast<unsigned>(field->format().size)});
        }
        auto* group = dynamic_cast<DisplayContainer*>(&object);
        for (std::size_t i = 0; group && i < group->numChildren(); ++i)
            add(*group->childAt(i), isMoving, moves);
    }

    std::vector<Piece> pieces_;
    unsigned samples_ = static_cast<unsigned>(ProgramWindow::samples());
};

} // namespace poker
#endif
