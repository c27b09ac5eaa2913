#pragma once

#include "scene/world/TerritoryPlacementView.h"

/** Chooses the place for a turret. Meanwhile all turrets in view show their ranges. */
class QJAddTowerPopup : public TerritoryPlacementView
{
public:
    static QJAddTowerPopup* create(const std::string& uid, int tileIndex)
    {
        return createPlacement<QJAddTowerPopup>(uid, tileIndex);
    }
    QJAddTowerPopup(const std::string& uid, int tileIndex);
    void onEnter() override;
    void onExit() override;

private:
    void addPicture() override;
    CommandBase* createCommand(unsigned index) const override;

    void reDraw() override;
    void addRange();

    const std::string m_uid;
    Node* m_rangeNode = nullptr; // its edge
};
