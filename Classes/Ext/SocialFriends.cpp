/*
 * Turns the shell's JSON lists of friends into dictionaries, and these into the objects that rows
 * show. installed and invitable share the template read, and differ in the flag and in the
 * function that finds the picture of an entry. infosOf makes an FBFriendInfo from each dictionary,
 * and addPlaceholders completes a row of them.
 */
#include "Ext/SocialFriends.h"

#include "BuildSettings.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "model/FBFriendInfo.h"

namespace
{
constexpr int placesInRow = 5;
constexpr int firstPlaceholderId = 12241111;

template <class PictureOf>
ValueArray* read(const std::string& text, const char* flag, const PictureOf& pictureOf)
{
    const JsonItem::Root list = text.empty() ? nullptr : JsonItem::parse(text);
    // An empty text ends here too, as a null list. An array without entries passes and gives an
    // empty list, so a caller can tell "no friends" from "no list".
    if (!JsonItem::isArray(list))
        return nullptr;
    ValueArray* friends = ValueArray::create();
    for (int i = 0; i < JsonItem::getSize(list); ++i)
    {
        const JsonItem* entry = JsonItem::getItem(list, i);
        ValueDict* record = ValueDict::create();
        record->set("id", JsonItem::getText(entry, "id"));
        record->set("name", JsonItem::getText(entry, "name"));
        record->set("picture", pictureOf(entry));
        record->set("flag", flag);
        friends->add(record);
    }
    return friends;
}
} // namespace

std::string SocialFriends::pictureOf(const std::string& id)
{
    return std::string(BuildSettings::socialUrl) + "/" + id + "/picture?type=square";
}

ValueArray* SocialFriends::installed(const std::string& text, bool withPictures)
{
    // Without pictures the key is still set, to an empty text.
    return read(text, "1",
                [withPictures](const JsonItem* entry)
                { return withPictures ? pictureOf(JsonItem::getText(entry, "id")) : std::string(); });
}

ValueArray* SocialFriends::invitable(const std::string& text)
{
    return read(text, "0",
                [](const JsonItem* entry)
                {
                    // The address lies two levels down, under "picture", "data" and "url"; it is
                    // not built from the id as for those who play.
                    const JsonItem* picture = JsonItem::getItem(entry, "picture");
                    return JsonItem::getText(JsonItem::getItem(picture, "data"), "url");
                });
}

bool SocialFriends::gotRequest()
{
    return !UserDefaults::shared()->getText("FB_RequestId").empty();
}

ValueArray* SocialFriends::infosOf(const ValueArray* friends)
{
    ValueArray* infos = ValueArray::create();
    for (const ValueDict* record : recordsOf(friends))
    {
        infos->add(
            FBFriendInfo::create(record->getText("id"), record->getText("name"), record->getText("picture")));
    }
    return infos;
}

void SocialFriends::addPlaceholders(ValueArray* row)
{
    // A row of 3 gets 2 places, while a full row of 5 still gets 1 and ends with 6.
    const int missing = std::max(1, placesInRow - row->count());
    for (int i = 0; i < missing; ++i)
    {
        // The ids count up from a fixed number, so they differ within a row but start again in the
        // next one.
        FBFriendInfo* place = FBFriendInfo::create(std::to_string(firstPlaceholderId + i), "");
        place->isPlaceholder = true;
        row->add(place);
    }
}
