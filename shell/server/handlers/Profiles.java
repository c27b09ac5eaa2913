package server.handlers;

import java.util.List;
import java.util.Objects;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;

/** What players see of each other, and the portraits that they take. */
public final class Profiles extends Feature
{
    private static final int BRUSH = 200026; // changes the portrait
    private static final int CELEBRITY = 11; // a "gmFlag"
    private static final int SET_ASIDE = 1_000_000; // on top of the version of the own picture, which stays known
    private static final List<Integer> EQUIPMENT = List.of(1001112, 1001031);

    private String description = "A lord of few words.";

    @Override
    protected void register()
    {
        on("get.user.info", params -> cardOf(params.text("uid")));
        on("get.user.info.multi", params -> Doc.of("uids", ((List<?>) params.get("uids")).stream()
                                                               .map(uid -> briefly(uid.toString())).toList()));
        on("report.picVer", params -> new Doc());
        on("al.get.url", params -> leaderOf(params.text("uuid")));
        on("get.power.info", params -> player().doc("playerInfo").copy());
        on("pic.change", this::changePicture);
        on("celebrity.desc.get", params -> Doc.of("description", describe(params.text("uid"))));
        on("celebrity.desc.save", params -> {
            description = params.text("description");
            return new Doc();
        });
    }

    /** The player's own, as the game adds it up. */
    long power()
    {
        return Stream.of("player", "building", "science", "army", "fort", "quest", "hero", "equip")
            .mapToLong(part -> player().doc("playerInfo").number(part + (part.equals("quest") ? "power" : "Power")))
            .sum();
    }

    private String describe(String uid)
    {
        if (uid.equals(uid()))
        {
            return description;
        }
        return numberOf(uid) % 20 > 10 ? "Rides at dawn, reads at dusk." : "";
    }

    private static int numberOf(String uid)
    {
        return Math.floorMod(uid.hashCode(), 100);
    }

    /** Of whom the rankings don't know it. */
    static int levelOf(String uid)
    {
        return 3 + numberOf(uid) % 20;
    }

    /** Whoever has no place in the local world is a wanderer. Figures follow from the uid. */
    private Doc cardOf(String uid)
    {
        int number = numberOf(uid);
        Doc figures = feature(Rankings.class).figuresOf(uid);
        Doc contact = data("friends").find("contactList", "uid", uid);
        int level = figures.has("level") ? figures.integer("level") : contact != null ? contact.integer("level") : levelOf(uid);
        Doc king = feature(Kingdom.class).kingWith(uid);
        Doc known = Stream.of(Stream.of(memberWith(uid), contact,
                                        feature(WorldMap.class).lord(uid), king),
                              feature(Alliances.class).others().filter(one -> one.text("uid").equals(uid)),
                              Stream.of(feature(Alliances.class).applicant(uid), feature(Rankings.class).lord(uid),
                                        feature(Chats.class).speaker(uid)))
                        .flatMap(each -> each)
                        .filter(Objects::nonNull)
                        .findFirst()
                        .orElse(data("friends").doc("stranger"));
        Doc card = known.copy();
        card.setAll(Doc.of("uid", uid, "market", 1, "picVer", 0, "gmFlag", number % 10 == 9 ? CELEBRITY : 0,
                           "serverId", king == null ? 1 : king.integer("serverId"),
                           "level", level, "exp", level * 130, "maxExp", level * 400, "score", number * 20, "flag", number,
                           "power", known.has("power") ? known.number("power") : 2400 + number * 1900,
                           "armyKill", known.has("kills") ? known.number("kills") : number * 113, "armyDead", number * 41,
                           "armyCure", number * 17, "battleWin", number, "battleLose", number / 3, "attackWin", number / 2,
                           "defenseWin", number / 4, "detectNum", number / 5)).setAll(figures.pick("power", "armyKill"));
        card.setAll(Doc.of("showEquip", number % 4 == 1 ? 0 : 1, "achieveNum", number / 100.0, "medal", "261001",
                           "medalList", List.of(Doc.of("id", "261001", "level", 3 + number % 6)), "equip",
                           EQUIPMENT.stream().map(id -> Doc.of("itemId", id)).toList()));
        card.set("officer", feature(Kingdom.class).officeOf(uid));
        Doc alliance = allianceOf(uid, known);
        return alliance == null ? card : card.set("alliance", Doc.of("alliance", alliance));
    }

    /** As lists of players show him. */
    Doc briefly(String uid)
    {
        Doc card = cardOf(uid);
        Doc alliance = card.doc("alliance").doc("alliance");
        return card.pick("uid", "name", "pic", "picVer", "gmFlag", "serverId", "rank", "level", "power")
            .setAll(Doc.of("allianceId", alliance.text("uid"), "abbr", alliance.text("abbr"), "lastUpdateTime", 0,
                           "vipLevel", 0));
    }

    private Doc memberWith(String uid)
    {
        return isMember() ? Doc.find(feature(Alliances.class).members(), "uid", uid) : null;
    }

    private Doc allianceOf(String uid, Doc known)
    {
        String id = memberWith(uid) != null ? user().text("allianceId") : known.text("allianceId");
        return Doc.find(feature(Alliances.class).all(), "uid", id);
    }

    private Doc leaderOf(String allianceId)
    {
        Doc alliance = found(Doc.find(feature(Alliances.class).all(), "uid", allianceId));
        return Doc.of("uuid", alliance.text("uid"), "uid", alliance.text("learderUid"), "name", alliance.text("learderName"),
                      "pic", "g008", "picVer", 0);
    }

    /** The way back from an own picture is free. */
    private Doc changePicture(Doc params)
    {
        Doc user = user();
        boolean isBack = user.text("pic").equals(params.text("pic"));
        if (!isBack)
        {
            feature(Items.class).spendOrBuy(BRUSH);
        }
        user.set("pic", params.text("pic")).set("picVer", user.integer("picVer") % SET_ASIDE + SET_ASIDE);
        return Doc.of("picVer", user.integer("picVer"), "gold", gold());
    }
}
