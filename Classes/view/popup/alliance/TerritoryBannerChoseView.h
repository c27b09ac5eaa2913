#pragma once

#include "view/popup/world/FlagChoiceView.h"

/** Chooses the flag of a new banner, which the player then places on the map. */
class TerritoryBannerChoseView : public FlagChoiceView
{
public:
    /** The tile is where it begins. */
    static TerritoryBannerChoseView* create(unsigned tileIndex);

private:
    bool init(unsigned tileIndex);
    std::string getCodeOf(const std::string& country) const override;
    /** Only a tap marks a flag. */
    bool isMarked(const std::string& /*code*/) const override { return false; }
    void onChangeClick(RefObject* sender, unsigned event) override;

    int m_tileIndex = 0;
};
