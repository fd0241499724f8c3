#pragma once

#include <vector>

#include "display/DisplayObject.h"
#include "display/text/Fonts.h"
#include "display/text/TextFormat.h"

namespace poker {

// Shows a text: in one line, or wrapped at a width.
class TextField : public DisplayObject {
public:
    const std::string& text() const noexcept { return text_; }
    void setText(std::string text);
    const TextFormat& format() const noexcept { return format_; }
    void setFormat(const TextFormat& format);
    // Lines end at this width; with wrapping the text goes on below, otherwise it is cut short with "…" (or,
    // when truncation is off, runs on).
    void setMaxWidth(double width);
    void setWordWrap(bool isWrapped);
    void setTruncated(bool isTruncated);
    // The box in which lines are aligned; without one it is as wide as the longest line.
    void setBoxWidth(double width);

    double textWidth() const;
    double textHeight() const;
    std::size_t lineCount() const;
    double baseline() const;
    // For an editor: where the letter that starts at a byte stands, and which letter is at a point.
    Point placeOf(std::size_t byte) const;
    std::size_t byteAt(Point point) const;

    void render(Painter& painter) override;
    Rectangle localBounds() const override;

private:
    struct Line {
        std::vector<Glyph> glyphs;
        double width = 0;
        double x = 0;
        std::size_t start = 0; // bytes of the text
        std::size_t end = 0;
    };

    void stale();
    void layOut() const;
    Line lineOf(std::size_t start, std::size_t end) const;
    void truncate(Line& line) const;

    std::string text_;
    TextFormat format_;
    double maxWidth_ = INFINITY;
    double boxWidth_ = NAN;
    bool isWrapped_ = false;
    bool isTruncated_ = false;

    mutable bool isLaidOut_ = false;
    mutable std::vector<Line> lines_;
    mutable double width_ = 0;
    mutable double lineHeight_ = 0;
    mutable double ascent_ = 0;
};

} // namespace poker
