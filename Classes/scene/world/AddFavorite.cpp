/*
 * Lets the player name a tile, pick one of three kinds for it and store it as a bookmark. The
 * constructor keeps the proposed values, init loads the layout and puts them on show, and taps on
 * the icons change m_type as they come. The typed name is read only on confirming. Then the
 * bookmark goes either through the world map or, when a kingdom was given, straight to the server
 * in a command, and the panel closes.
 */
#include "scene/world/AddFavorite.h"

#include "Ext/ButtonNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/command/BookmarkCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "scene/world/WorldMapView.h"

namespace
{
constexpr int longestName = 15;
constexpr float iconSide = 90;
constexpr float iconStep = 155;
} // namespace

AddFavorite* AddFavorite::create(unsigned index, const std::string& name, FavoriteType type, int kingdom)
{
    auto* panel = new AddFavorite(index, name, type, kingdom);
    // Handed to the autorelease pool before init, so a panel whose init fails needs no clean-up
    // here.
    panel->autorelease();
    return panel->init() ? panel : nullptr;
}

AddFavorite::AddFavorite(unsigned index, const std::string& name, FavoriteType type, int kingdom)
    : BaseTileInfo(index), m_index(index), m_name(name), m_type(type), m_kingdom(kingdom)
{
}

AddFavorite::~AddFavorite() = default;

bool AddFavorite::init()
{
    // The common layout is left out, and the panel's own must be loaded before the lines below,
    // for loading it is what binds the labels, nodes and button they use.
    BaseTileInfo::init(false);
    loadOwnLayout("addFavorite");
    m_titleNew->setString(localText("108501"));
    CCCommonUtils::setButtonTitle(m_btnOk, localText("confirm"));
    m_subNode->setVisible(false);

    m_location->setString(coordinatesText(WorldController::getPointByIndex(m_index)));
    m_tapLabel->setString(localText("108503"));
    m_choLabel->setString(localText("108504"));
    m_iconLabel1->setString(localText("108505"));
    m_iconLabel2->setString(localText("108506"));
    m_iconLabel3->setString(localText("108520"));

    addNameField();
    addTouchBox(m_icon1, FavoriteType::plain);
    addTouchBox(m_icon2, FavoriteType::friendly);
    addTouchBox(m_icon3, FavoriteType::enemy);
    // Runs the same path as a tap, so that the mark stands on the initial kind from the start.
    clickIcon(m_type);
    return true;
}

void AddFavorite::addNameField()
{
    m_nameField = InputFieldMultiLine::create(m_editTitleNode->getContentSize(), "01_24.png", 28);
    m_nameField->setAddH(0);
    m_nameField->setAnchorPoint({0, 0});
    m_nameField->setMaxChars(longestName);
    m_nameField->setOnlySingleLine(true);
    m_nameField->setLineNumber(1);
    m_nameField->setFontColor({250, 241, 226});
    m_nameField->setPosition(0, 0);
    m_nameField->setSwallowsTouches(true);
    m_nameField->setMoveFlag(true);
    m_nameField->setTouchPriority(0);
    // The name serves both as the hint in an empty field and as the text to edit. Clearing the
    // field therefore shows the old name again, which is also the one that will be kept.
    m_nameField->setPlaceHolder(m_name);
    m_nameField->setDefaultText(m_name);
    m_nameField->setBgVisible(false);
    m_editTitleNode->addChild(m_nameField);
}

void AddFavorite::addTouchBox(const Bound<Node>& icon, FavoriteType type)
{
    auto* box = CCCommonUtils::ButtonNode::create({iconSide, iconSide});
    // The kind is captured by value, since the parameter is gone by the time of a tap.
    box->setTouchDoBegin([this, type](bool /*inside*/) { clickIcon(type); });
    box->setSwallow(true);
    // Half the side in both directions, 45 and 45, puts the middle of the box there.
    box->setPosition(iconSide / 2, iconSide / 2);
    icon->addChild(box);
}

// Bindings

bool AddFavorite::onAssignCCBMemberVariable(RefObject* target, const char* memberName, Node* node)
{
    return bindMembers(this, target, memberName, node)
               .MEMBERS(m_titleNew, m_location, m_tapLabel, m_editTitleNode, m_choLabel, m_icon1, m_icon2,
                        m_icon3, m_iconLabel1, m_iconLabel2, m_iconLabel3, m_selectSprite, m_btnOk) ||
           BaseTileInfo::onAssignCCBMemberVariable(target, memberName, node);
}

ControlHandler AddFavorite::onResolveCCBCCControlSelector(RefObject* target, const char* handlerName)
{
    return bindHandlers<ControlHandler>(this, target, handlerName)
        .does("keyPressedBtnOk", &AddFavorite::keyPressedBtnOk);
}

// Handlers

void AddFavorite::clickIcon(FavoriteType type)
{
    m_type = type;
    // The mark moves 155 for each step of the enum: value 1 gives 0, value 2 gives 155. A kind
    // outside the range is still kept in m_type and sent on confirming, but the mark stays where
    // it was.
    if (type >= FavoriteType::plain && type <= FavoriteType::enemy)
        m_selectSprite->setPositionX((static_cast<int>(type) - 1) * iconStep);
}

void AddFavorite::keyPressedBtnOk(RefObject* sender, unsigned /*event*/)
{
    // Keeps a second tap from storing the bookmark twice.
    if (auto* button = dynamic_cast<Button*>(sender))
        button->setEnabled(false);
    // An empty field leaves m_name as the opener gave it.
    if (const std::string typed = m_nameField->getText(); !typed.empty())
        m_name = typed;
    const auto type = static_cast<unsigned>(m_type);
    // The value -1 is the default of create and means that no kingdom was named, so the map's own
    // way is taken. Any other value travels with the command.
    if (m_kingdom == -1)
        WorldMapView::addFavorite(m_name, m_index, type);
    else
        (new WorldAddFavoriteCommand(m_name, m_index, type, m_kingdom))->sendAndRelease();
    closeThis();
}
