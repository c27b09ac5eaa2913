/*
 * Ties the general placement panel to a fortress: the arguments of create go on to the
 * constructor, and the uid waits unchanged until a command is built.
 */
#pragma once

#include "scene/world/TerritoryPlacementView.h"

/** Chooses the place for a fortress. */
class AllianceAreaPopupView : public TerritoryPlacementView
{
public:
    static AllianceAreaPopupView* create(const std::string& uid, int tileIndex)
    {
        return createPlacement<AllianceAreaPopupView>(uid, tileIndex);
    }
    AllianceAreaPopupView(const std::string& uid, int tileIndex);

private:
    void addPicture() override;
    CommandBase* createCommand(unsigned index) const override;

    const std::string m_uid;
};
