#pragma once

#include "controls/GroupLabel.h"

namespace poker::chat {

// A code in a chat text, and the picture that shows in its stead.
struct Smile {
    std::string textRepresentation;
    std::string textureName;
    bool isInvisible = false; // only for those who know the code
};

// All smiles. Servers and other players know them by their codes alone.
class SmilesDataModel final : public Object, public controls::ISmiles {
public:
    static const Ref<SmilesDataModel>& instance();
    SmilesDataModel();

    const std::vector<Smile>& smiles() const noexcept { return smiles_; }
    Maybe<Match> find(std::string_view text) const override;

private:
    std::vector<Smile> smiles_;
    std::string starts_; // the letters that codes begin with
};

} // namespace poker::chat
