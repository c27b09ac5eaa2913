#pragma once

#include "Ext/InitData.h"
#include "engine/base/Geometry.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class EquipInfo;
class FilterSprite;
class Node;
class ParticleBatchNode;
class RefObject;
class Sprite;
class ToolInfo;
class ValueArray;
class ValueDict;
enum class FloatingTypeEnum;
enum class FlyHintType;

/** What every screen needs now and then. It keeps no state but the screen's. GL thread only. */
class CCCommonUtils : public InitData
{
public:
    /** An invisible rectangle that takes touches; see "Ext/ButtonNode.h". */
    class ButtonNode;

    // Times, in seconds since 1970, as the server's clock and as the device's.
    static std::string timeStampToUTCDate(long time); // 2015-06-01  12:30:00
    static std::string timeStampToUTCHSM(long time);  // 12:30:00
    static std::string timeStampToDate(long time);    // 2015-06-01  12:30:00
    static std::string timeStampToHMS(long time);     // 12:30:00
    static std::string timeStampToDHM(long time);     // 2015-06-01  12:30
    static std::string timeStampToYMD(long time);     // 2015-06-01
    static std::string timeStampToHour(long time);    // 12:30
    static std::string timeStampToMD(long time);      // 06-01
    /** Reads 2015-06-01-12-30-00, in the device's zone. */
    static int UTCDataToTimeStamp(const std::string& text);
    /** 01:02:05 */
    static std::string timeLeftToCountDown(int seconds, const std::string& separator = ":");
    /** A short duration in the player's language: days alone, or hours and minutes. */
    static std::string changeTimeAddUnit(int seconds);

    // Texts
    /** Up to `count` characters from `start` on. */
    static std::string subStrByUtf8(const std::string& text, int start, int count);
    /** All fields, also the empty ones. */
    static ValueArray* split(const std::string& text, const std::string& separator);
    /** Appends the fields that are not empty; each character of `separators` parts them. */
    static void splitString(const std::string& text, const std::string& separators,
                            std::vector<std::string>& out);
    static std::vector<std::string> splitString(const std::string& text, const std::string& separators);
    static std::string replaceString(const std::string& text, const std::string& from, const std::string& to);
    /** Replaces in the text itself. */
    static std::string& StringReplace(std::string& text, const std::string& from, const std::string& to);
    static std::string format(const char* format, ...) __attribute__((format(printf, 1, 2)));
    /** The first and the last of the numbers in a text. */
    static Point getPointByString(const std::string& text, const std::string& separators);
    /** 1,234,567; nothing below 0. */
    static std::string getResourceStr(int amount);
    static std::string getBonusString(ValueArray* bonuses);
    /** The object, or an empty dictionary when it is none. */
    static ValueDict* castDict(RefObject* object);

    // The tables: a thing's id gives its attributes, its name and its pictures.
    static std::string getPropById(const std::string& id, const std::string& key);
    static std::string getNameById(const std::string& id);
    static std::string getIcon(const std::string& id);
    static std::string getGeneralPicById(const std::string& id);
    static std::string getGeneralBustPicById(const std::string& id);
    static int getGoldBuyItem(const std::string& id);
    static std::string getGeneralSkill(const std::string& id);
    static std::string getSchoolIconByType(int type, int pos, int index);
    static bool isEquip(int id);
    /** The goods of a kind that the main city's level allows, by their order. */
    static ValueArray* getTypeArray(int type2);

    // Resources: 0 wood, 1 stone, 2 iron, 3 food, 4 silver, 5 gold, 6 experience, 8 crystal
    static std::string getResourceIconByType(int type);
    static std::string getResourceNameByType(int type);
    static std::string getResourceProductByType(int type);
    /** The picture of a boost item on a resource building's button. */
    static std::string getResourceAddIcon(int itemId);
    static int getCurResourceByType(int type);
    static bool isEnoughResourceByType(int type, int amount);
    static int getResourceLoadByType(int type);

    // Queues, by their kind
    static std::string getQueueIconByType(int type);
    static std::string getQueueNameByType(int type);
    static int getQueueSortByType(int type);
    /** -1 for a building without a queue. */
    static int getQueueTypeByBuildType(int buildingTypeId);

    // Qualities, 0 white to 6 red
    static Color3B getItemColor(int quality);
    static std::string getColorName(int quality);
    static std::string getToolBgByColor(int quality);
    static std::string getGenHeadBgByColor(int quality);

    // Pictures by number
    static Sprite* getRomanSprite(int number);
    static std::string getArmIconByType(int number);

    // Property lines of heroes and equipment
    static std::string getTalentStr(const std::string& text, int value);
    static std::string getTacticsStr(const std::string& text, int kind);
    static std::string getItemPropStr(EquipInfo* equip, const std::string& text, int value);

    // Prices in gold
    static int getGoldByTime(int seconds);
    /** For resource types 0 to 4. */
    static int getResGlodByType(int type, int amount);
    static bool isLackOfGold(int amount);

    // Heroes and formations
    static int getSoulExChangeNeedByColor(int quality);
    /** Whether any hero has that status. */
    static bool checkGeneralState(int status);
    static bool isFormationOpen(int index);
    static int getFormationOpenNum();
    /** -1 when all are open. */
    static int getNextFormationOpenLevel();
    static int getNormalPray();
    static int getIronPray();

    // Effects: each bonus of the game has a number.
    /** All that the player has of it: research, VIP, office, territory, equipment, alliance, states. */
    static float getEffectValueByNum(int effectNumber, bool withHeroes = true);
    static float getVipEffectValueByNum(int effectNumber);
    static float getOfficerValueByNum(int effectNumber);
    static float getTerritoryEffectValueByNum(int effectNumber);
    static float getTerritoryNegativeEffectValueByNum(int effectNumber);
    /** Whether a status item of that kind is at work, and for how many more seconds. */
    static bool hasSpeedEffect(int type);
    static double getSpeedEffectTime(int type);

    // The kind of screen
    static bool isPad();
    /** Stretches an offset on a pad. */
    static float adjustPadOffset(float x);
    static bool isAdriodPad();
    static bool isAdriodPadHD();
    static bool isIOSPad();
    /** The HD layout is on. */
    static bool isIosAndroidPad();
    static void setIsUseHD(bool use);
    static bool getIsUseHD();
    static void setServerHDSwitch();
    static void setIsHDViewPort(bool hd);
    static bool getIsHDViewPort();
    static void addResSearchPath();

    // Frame animations on a sprite. The pattern, such as "fire_%d.png", counts from 1, `startIndex` from 0.
    static void makeEffectSpr(Sprite* sprite, const std::string& pattern, int count, float frameDelay,
                              int startIndex = 0);
    static void makeInternalEffectSpr(Sprite* sprite, const std::string& pattern, int count, float frameDelay,
                                      int startIndex, float pause);
    static void makeOnceEffectSpr(Sprite* sprite, const std::string& pattern, int count, float startDelay,
                                  float frameDelay);
    /** The frames below `split` a random number of times, the others once, a pause; for ever. */
    static void makeTwoAnimatSpr(Sprite* sprite, const std::string& pattern, int count, int split,
                                 float frameDelay, int startIndex);

    // Sprites and nodes
    static void setSpriteGray(Sprite* sprite, bool gray);
    /** A gray or lightened copy. */
    static Sprite* graylightWithCCSprite(Sprite* sprite, bool light);
    static Sprite* createGraySprite(const std::string& frameName);
    /** Shrinks to fit; enlarges only when forced. */
    static Sprite* setSpriteMaxSize(Sprite* sprite, int maxSize, bool force = false);
    /** Mode 0 stretches, 1 fits the width, 2 the height. */
    static void fitContainerSizeAndAddChild(Node* container, Node* child, int mode);
    /** Appends the topmost descendants that have colour and opacity. */
    static void getRGBAProtocols(Node* node, std::vector<Node*>& out);
    /** Of the first `count` nodes; null ones are skipped. */
    template <class... Nodes>
    static void setNodeShow(bool visible, int count, Nodes... nodes)
    {
        Node* const list[] = {nodes..., nullptr};
        showNodes(visible, count < static_cast<int>(sizeof...(nodes)) ? count : sizeof...(nodes), list);
    }
    static void runTouchNodeScale(Node* node);
    static void playNodeRotation(Node* node);

    /** An item's picture on its quality background; fills the labels that are given. */
    static void createGoodsIcon(int itemId, Node* parent, const Size& boxSize,
                                CCLabelQJ* countLabel = nullptr, CCLabelQJ* nameLabel = nullptr,
                                CCLabelQJ* descriptionLabel = nullptr, float opacity = 255);
    /** The strip that says how much the item holds. */
    static void addGoodsAmount(const ToolInfo& item, Node* parent, const Size& boxSize);

    // A button's looks, for all of its states at once
    static void setButtonTitle(Button* button, const std::string& title);
    static void setButtonTitleColor(Button* button, const Color3B& color);
    static void setButtonTitlePoint(Button* button, const Point& point);
    static void setButtonSprite(Button* button, const char* frameName);

    // Where a line crosses segments, each of two points. Touching is not crossing.
    /** (-1, -1) when it crosses none. */
    static Point getCrossPoint(const std::vector<Point>& segments, const Point& from, const Point& to);
    static std::vector<Point> getCrossPoints(const std::vector<Point>& segments, const Point& from,
                                             const Point& to);
    static void getPointsAtCircle(float radius, const Point& centre, int count, std::vector<Point>& points);

    // Tinted pieces, panels and glows
    /** Hue in degrees, saturation and brightness from 0 to 1. */
    static Color3B covertHSBToRGB(int hue, float saturation, float brightness);
    static FilterSprite* addFilterSprite(const std::string& frameName, const Color3B& color, float brightness,
                                         float contrast, float saturation);
    static Sprite* getItemBGByColor(int grade);
    static void changeAllianceFlagBGByRank(Sprite* flag, int rank, bool gray);
    /** A player's portrait; his own picture over it once it is there. */
    static void createHeadImg(Node* parent, const std::string& uid, const std::string& pic, int picVer,
                              int maxSize);
    static void setComPanelBack(Node* node, int style);
    static void setFourNailsToBack(Node* node);
    static void setComPanelRedBack(Node* node);
    /** Flames along the four sides; null while there are no particles. */
    static ParticleBatchNode* createGlowRect(const Rect& rect);

    // Messages to the player
    /** A toast: near the last touch, or in the middle, or at a share of the screen's height. */
    static void flyHint(const std::string& icon, const std::string& title, const std::string& content,
                        float duration = 3, float verticalOffset = 0, bool centre = false,
                        float heightRatio = 0, const std::string& mailId = "", int iconSizeKind = 0);
    /** A toast that shows a placeholder for a missing icon. */
    static void flyHintWithDefault(const std::string& icon, const std::string& title,
                                   const std::string& content, float duration = 3, float verticalOffset = 0,
                                   int kind = 0);
    /** The rolling notice on top, until a time in milliseconds. */
    static void flySystemUpdateHint(double endTime, bool isLogin, const std::string& tip, FlyHintType type,
                                    const std::string& icon = "");
    /** A dialog with one button; nothing while the tutorial runs. */
    static void flyText(const std::string& text, const Color3B& color = {}, float size = 0.5f);
    /** Rises over the parent; without one it is a dialog. */
    static void flyTextOnParent(const std::string& text, Node* parent, const Point& position,
                                const Color3B& color, FloatingTypeEnum type, int fontSize);
    static void flyUiResText(const std::string& text, Node* parent, const Point& position,
                             const Color3B& color, FloatingTypeEnum type, int fontSize);

    // The session
    static void recordStep(const std::string& step);
    /** Whether the server has opened that feature button. */
    static bool isBtnOpen(int id);
    /** Forgets what the last log-in left, before new log-in data are applied. */
    static void resetData(ValueDict* data);

    // Language, versions and switches
    /** The language that the player chose, else the device's. */
    static std::string getLanguage();
    /** The text id of a language's name, by a code such as "pt_BR". */
    static std::string getLanguageByLangId(std::string code);
    static std::string getLanguageFNByLocalSN(const std::string& code);
    /** "1" for a code with more than one language file, else "". */
    static std::string getMoreLanguageType(const std::string& languageCode);
    static bool isServerCrossOpen();
    static bool isPushNotify(int type);
    static bool isTestPlatformAndServer(const std::string& name);
    /** Whether the app's version is at least this one, of three numbers. */
    static bool checkVersion(const std::string& required);
    static bool checkTaiWanFlag();
    static std::string changeChinaFlag(const std::string& flag);
    static bool isShowFlagForChinese();

    // Portraits
    static int getBustIdxByName(const std::string& name);
    /** Whether the player shows an uploaded portrait. */
    static bool isUseCustomPic(int picVer);
    static std::string getCustomPicUrl(const std::string& uid, int picVer);
    static std::string getShakePicUrl(const std::string& name);
    static void onUploadPhoto(const std::string& uid, int a, int b);

    // Customer service
    static ValueDict* getHelpShiftDefaultMeta();
    static ValueArray* getHelpShiftDefaultTags();
    static void showHelpShiftFAQ();
    static void showHelpShiftFAQ(const std::string& section);
    static void showHelpShiftSingleFAQ(const std::string& faqId);
    static void showBanHelpShift();
    static void sendHelpshiftLog();

private:
    static void showNodes(bool visible, int count, Node* const* nodes);
};
