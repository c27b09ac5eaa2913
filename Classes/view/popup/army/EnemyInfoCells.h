#pragma once

#include "Ext/Bindings.h"

#include <string>
#include <vector>

class CCLabelQJ;
class NineSprite;

// The rows about a march that is coming. Each hangs from its origin, which is its upper left corner.

/** The heading of a section, and the ground of its rows. */
class TitleCell : public Node, public LayoutOwner
{
public:
    static TitleCell* create(const std::string& title, const std::string& subtitle);
    /** Makes room for rows of that height. */
    void setBGHeight(int rowsHeight);
    int getBGHeight() const;
    void hideDecoration();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& title, const std::string& subtitle);

    Bound<CCLabelQJ> m_title1;
    Bound<CCLabelQJ> m_title2;
    Bound<NineSprite> m_bg;
    Bound<NineSprite> m_decoration;
};

/** One of the armies that march together. */
class ArmyInfoCell : public Node
{
public:
    struct Soldiers
    {
        std::string armyId;
        int count;
    };
    struct Army
    {
        std::string name;
        int level = 0;
        std::string allianceAbbr;
        std::string picture; // without its extension
        int total = 0;
        std::vector<Soldiers> soldiers;
    };

    /** The watch tower of that id decides how much is shown. */
    static ArmyInfoCell* create(const Army& army, int buildId, bool isOneOfSeveral, bool isMonster);
    int getH() const { return m_h; }

private:
    bool init(const Army& army, int buildId, bool isOneOfSeveral, bool isMonster);
    void addHeader(const Army& army, float top, bool isNameBeside);
    void addDivider();

    int m_h = 0;
};

/** An icon and a name from the tables. */
class EnemyTraitCell : public Node
{
public:
    int getH() const { return m_h; }

protected:
    void show(const std::string& id, int sheet);
    void addLabel(const std::string& text, float x, float anchorX);

private:
    int m_h = 0;
};

class ScienceInfoCell : public EnemyTraitCell
{
public:
    static ScienceInfoCell* create(const std::string& scienceId, int level);

private:
    bool init(const std::string& scienceId, int level);
};

class AbilityCell : public EnemyTraitCell
{
public:
    static AbilityCell* create(const std::string& abilityId);

private:
    bool init(const std::string& abilityId);
};
