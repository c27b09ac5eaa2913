#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

class CCLabelQJ;
class NineSprite;

/** A heading over a grid, as one row of a `SettingsListView`. */
class SettingsSection : public TableViewCell, public LayoutOwner
{
public:
    struct Grid
    {
        int columns;
        float width; // from one entry to the next
        float height;
        /** The number of the last line that so many entries fill, from 0. */
        int lastLine(size_t entries) const;
    };
    static constexpr Grid pictures{4, 153, 150};
    static constexpr Grid switches{2, 379, 120};

    /** What the row needs, on a telephone, for a grid of pictures. */
    static float heightFor(int lastLine);
    static constexpr float usualHeight = 353;

    ~SettingsSection() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    SettingsSection();
    bool load();
    /** An empty grid, its place and ground as in the layout. */
    void begin(const std::string& title);
    /** Right below the heading. */
    void beginPictures(const std::string& title);
    /** Below the explanation. */
    void beginSwitches(const std::string& title, const std::string& explanation);
    void addToGrid(Node* entry, const Grid& grid);
    /** Gives ground and grid the height of so many lines of pictures; the layout has room for two. */
    void fitPictures(int lastLine);

    Bound<Node> m_listNode;
    Bound<Node> m_totalNode;
    Bound<NineSprite> m_listBG;

private:
    Bound<CCLabelQJ> m_translationTitle;
    Bound<CCLabelQJ> m_translationDes;
    float m_groundHeight = 0;
};
