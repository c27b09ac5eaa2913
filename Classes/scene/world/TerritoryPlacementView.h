#pragma once

#include "model/WorldTypes.h"
#include "scene/world/FootprintView.h"

class CommandBase;
class CCLabelQJ;

/** Chooses the place for one of the alliance's buildings. The kinds differ in picture, ground and request. */
class TerritoryPlacementView : public FootprintView
{
public:
    void onEnter() override;

protected:
    template <class View, class... Args>
    static View* createPlacement(const Args&... args)
    {
        auto* view = new View(args...);
        view->autorelease();
        return view->init() ? view : nullptr;
    }
    TerritoryPlacementView(WorldCityType kind, int tileIndex) : m_kind(kind), m_tileIndex(tileIndex) {}
    bool init() override;

    /** The building, on the footprint. */
    virtual void addPicture() = 0;
    /** What the button says and costs. */
    virtual void addConfirmLabel();
    virtual CommandBase* createCommand(unsigned index) const = 0;

    /** Of the tables' buildings, for the large ones. */
    void addBuilding(int picId);
    /** For the small ones. */
    Node* addTower();
    CCLabelQJ* addLabel(const std::string& text, const Point& position, float fontSize);

private:
    float getSideMargin() const override;
    void settle() override;
    bool isCanRelocationTile(const Point& tile) const override;
    void onConfirmBtnClick(RefObject* sender, unsigned event);
    void doBuy();

    const WorldCityType m_kind;
    const int m_tileIndex; // where it begins
};
