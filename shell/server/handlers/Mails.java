package server.handlers;

import java.util.ArrayList;
import java.util.Collections;
import java.util.Comparator;
import java.util.HashSet;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.Set;
import java.util.TreeMap;
import java.util.function.Predicate;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * The mail box. The player's "mails" are single mails, messages and reports, with their content under "detail"; the game
 * is told rows, in which the messages of a partner, and the reports of a kind that come by the hundred, are one.
 */
public final class Mails extends Feature
{
    public static final int SENT = 0;
    public static final int RECEIVED = 1;
    public static final int PLAIN = 2;
    public static final int BATTLE = 4;
    public static final int GATHERING = 5;
    public static final int SCOUTED = 6; // somebody has seen the player's city
    public static final int ANNOUNCEMENT = 16;
    public static final int HUNT = 18;
    public static final int TO_ALLIANCE = 20;
    public static final int RESOURCE_HELP = 21;
    public static final int MODERATOR_SENT = 23;
    public static final int MODERATOR_RECEIVED = 24;
    public static final int CLEARED_FOG = 44;

    private static final String FRENCH = "fr"; // a language, and a member with a mail's words in it
    private static final String UNKNOWN = "player-"; // begins the uid of who isn't there
    private static final String NO_SUCH_PLAYER = "113910";
    private static final String IN_NO_ALLIANCE = "115067";
    private static final int PAGE = 20;
    private static final int WHOLE_BOX = 1000;
    private static final int PERSONS = 0;
    private static final int MODERATOR = 5;
    private static final int DRAGONS = 6;
    /** How each folder's counters begin. */
    private static final List<String> COUNTERS = List.of("per", "sys", "save", "studio", "fight", "mod", "sys");
    /** The kinds that are gathered in one row, and the key of their list. */
    private static final Map<Integer, String> LISTS =
        Map.of(GATHERING, "collect", RESOURCE_HELP, "collect", HUNT, "monster", CLEARED_FOG, "misty_open");
    // What the game asks a page of
    private static final Map<Integer, Integer> LIST_OF_CATEGORY =
        Map.of(5, GATHERING, 7, HUNT, 8, RESOURCE_HELP, 12, CLEARED_FOG);
    private static final Map<Integer, Set<Integer>> FOLDERS_OF_CATEGORY = new TreeMap<>(Map.of(
        WHOLE_BOX, Set.of(0, 1), 2, Set.of(2), 3, Set.of(3), 6, Set.of(4), 10, Set.of(MODERATOR), 43, Set.of(DRAGONS)));
    private static final int MODERATOR_MESSAGES = 9;
    /** The keys under which a claim tells the new totals. */
    private static final Map<Integer, String> TOTALS = Map.ofEntries(
        Map.entry(Goods.WOOD, "wood"), Map.entry(Goods.STONE, "stone"), Map.entry(Goods.IRON, "iron"),
        Map.entry(Goods.FOOD, "food"), Map.entry(Goods.SILVER, "money"), Map.entry(Goods.GOLD, "gold"),
        Map.entry(Goods.HONOR, "honor"), Map.entry(Goods.ALLIANCE_POINT, "alliancepoint"), Map.entry(Goods.CHIP, "chip"),
        Map.entry(Goods.DIAMOND, "diamond"), Map.entry(Goods.DRAGON_FOOD, "dragonFood"),
        Map.entry(Goods.DRAGON_GOLD, "dragonGold"), Map.entry(Goods.CRYSTAL, "crystal"));

    private List<Doc> sharedByOthers = List.of(); // reports

    @Override
    protected void register()
    {
        onNewPlayer(() -> sharedByOthers = data("chat").list("reports"));
        onLogIn(this::tellBox);
        on("mail.read", this::readContents);
        on("mread.batch", this::page);
        on("mread.chat", this::pageConversation);
        on("mail.read.status", params -> mark(rowOf(byUid(params.text("uid"))), "status", 1));
        on("chatMail.read", params -> mark(named(params), "status", 1));
        on("mail.save", this::save);
        on("mail.cancel.save", params -> mark(rowOf(byUid(params.text("uid"))), "save", 0));
        on("chatMail.save", params -> mark(named(params), "save", params.integer("flag")));
        on("mail.delete", params -> delete(matching(mail -> listed(params, "uids").contains(mail.text("uid")))));
        on("chatMail.delete", params -> delete(named(params)));
        on("mail.delete.all", params -> delete(matching(this::isDeletable)));
        on("mail.delete.batch", this::deleteSelection);
        on("mail.reward", this::claimOne);
        on("mail.reward.batch", params -> claim(selection(params)));
        on("mail.send", this::send);
        on("mail.gift.send", this::sendGift);
        on("al.refuseinvite", params -> answer(params.text("mailId")));
        on("al.invite.move.refuse", params -> answer(params.text("mailId")));
    }

    // For other features

    /**
     * Puts a mail of any "type" into the box, and pushes it. What the game gets on reading it lies under "detail"; without
     * that, it is the "contents". A report of gathering, help, a hunt or fog is given as the entry of its list. "rewardId"
     * is what can be claimed: "goods,200201,5|wood,0,2000". Gives the mail as it is kept.
     */
    public Doc deliver(Doc mail)
    {
        Doc kept = keep(mail.copy().set("status", 0));
        List<Doc> row = rowOf(kept);
        Doc message = describe(List.of(kept), false).setAll(countsOf(row));
        message.remove("chats"); // a pushed message is the conversation's first by itself
        if (kept.integer("type") == BATTLE && kept.has("detail"))
        {
            message.set("fightContents", kept.doc("detail"));
        }
        push("push.mail", message);
        return kept;
    }

    /** A text from the system, with goods to claim or Goods.NONE. */
    public Doc deliver(String title, String contents, Goods attached)
    {
        return deliver(Doc.of("type", PLAIN, "title", title, "contents", contents, "rewardId", attached.text()));
    }

    /** Refuses when there is none. A change to it lasts. */
    public Doc byUid(String uid)
    {
        return found(player().find("mails", "uid", uid));
    }

    /** An invitation or an application is answered, and offers nothing any more. */
    public Doc answer(String uid)
    {
        Doc mail = player().find("mails", "uid", uid);
        if (mail != null) // else it has been deleted, or the answer came from elsewhere
        {
            mail.doc("detail").set("deal", 1);
        }
        return new Doc();
    }

    // The box

    private Doc keep(Doc mail)
    {
        mail.set("uid", newUuid("mail")).set("createTime", now()).set("save", 0);
        mail.set("rewardStatus", mail.text("rewardId").isEmpty() ? 1 : 0);
        player().list("mails").add(mail);
        return mail;
    }

    /** The newest first. */
    private List<Doc> matching(Predicate<Doc> test)
    {
        Comparator<Doc> byTime = Comparator.comparingLong(mail -> mail.number("createTime"));
        return reversed(player().list("mails").stream().filter(test).sorted(byTime).toList());
    }

    private static List<Doc> reversed(List<Doc> mails)
    {
        List<Doc> turned = new ArrayList<>(mails);
        Collections.reverse(turned);
        return turned;
    }

    private static boolean isMessage(Doc mail)
    {
        return Set.of(SENT, RECEIVED, TO_ALLIANCE, MODERATOR_SENT, MODERATOR_RECEIVED).contains(mail.integer("type"));
    }

    private int folderOf(Doc mail)
    {
        return switch (mail.integer("type"))
        {
            case SENT, RECEIVED, TO_ALLIANCE -> PERSONS;
            case 10, 15, ANNOUNCEMENT -> 2;
            case 13 -> 3;
            case BATTLE, 6, 8, 9, 30, 42 -> 4;
            case MODERATOR_SENT, MODERATOR_RECEIVED ->
                Set.of(2, 5).contains(user().integer("gmFlag")) ? MODERATOR : PERSONS;
            case 43 -> DRAGONS;
            default -> 1;
        };
    }

    // Rows

    private static String conversationKey(String partner, boolean isModerators)
    {
        return (isModerators ? "moderator " : "person ") + partner;
    }

    private static String rowKey(Doc mail)
    {
        int type = mail.integer("type");
        if (isMessage(mail))
        {
            return conversationKey(mail.text("fromUid"), type == MODERATOR_SENT || type == MODERATOR_RECEIVED);
        }
        return LISTS.containsKey(type) ? "list " + type : "mail " + mail.text("uid");
    }

    private List<Doc> rowWithKey(String key)
    {
        return matching(mail -> rowKey(mail).equals(key));
    }

    private List<Doc> rowOf(Doc mail)
    {
        return rowWithKey(rowKey(mail));
    }

    /** The conversation or the list that a command names. */
    private List<Doc> named(Doc params)
    {
        return rowWithKey(params.has("fromUser") ? conversationKey(params.text("fromUser"), params.integer("mod") == 1)
                                                 : "list " + params.integer("type"));
    }

    private List<List<Doc>> rowsIn(Set<Integer> folders)
    {
        Map<String, List<Doc>> rows = new LinkedHashMap<>();
        for (Doc mail : matching(one -> folders.contains(folderOf(one))))
        {
            rows.computeIfAbsent(rowKey(mail), key -> new ArrayList<>()).add(mail);
        }
        return new ArrayList<>(rows.values());
    }

    private static <Entry> List<Entry> part(List<Entry> all, int held, int wanted)
    {
        return all.stream().skip(Math.max(held, 0)).limit(Math.max(wanted, 0)).toList();
    }

    private static long unreadIn(List<Doc> mails)
    {
        return mails.stream().filter(mail -> mail.integer("status") == 0).count();
    }

    private static Doc countsOf(List<Doc> row)
    {
        return Doc.of("unread", unreadIn(row), "totalNum", row.size());
    }

    private static Doc contentOf(Doc mail)
    {
        // A shared report is read without its mail, and has its time from here.
        return mail.has("detail") ? mail.doc("detail").copy().set("createTime", mail.number("createTime"))
                                  : mail.pick("contents");
    }

    /** A row bears the uid of its newest mail, and brings its first page along. */
    private static Doc describe(List<Doc> row, boolean withContent)
    {
        Doc newest = row.get(0);
        String list = LISTS.get(newest.integer("type"));
        Doc told = list == null ? newest.copy() : newest.pick("uid", "type", "createTime", "save", "rewardStatus");
        told.remove("detail");
        told.set("status", unreadIn(row) > 0 ? 0 : 1).set("save", isSaved(row) ? 1 : 0);
        if (list != null)
        {
            return told.setAll(countsOf(row)).set(list, part(row, 0, PAGE));
        }
        if (isMessage(newest))
        {
            return told.setAll(countsOf(row)).set("chats", reversed(part(row, 0, PAGE)));
        }
        return withContent ? told.set("detail", contentOf(newest)) : told;
    }

    // Reading

    /** What has lain in the box from the start is in the language of the first log-in. */
    private void translate()
    {
        for (Doc mail : player().list("mails"))
        {
            if (mail.has(FRENCH))
            {
                Doc words = mail.doc(FRENCH);
                mail.remove(FRENCH);
                if (language().equals(FRENCH))
                {
                    mail.setAll(words);
                }
            }
        }
    }

    private void tellBox(Doc data)
    {
        translate();
        List<Doc> firstPages = new ArrayList<>();
        for (Set<Integer> folders : FOLDERS_OF_CATEGORY.values())
        {
            part(rowsIn(folders), 0, PAGE).forEach(row -> firstPages.add(describe(row, false)));
        }
        Doc counts = Doc.of("upR", unreadIn(matching(mail -> mail.integer("type") == ANNOUNCEMENT)));
        for (int folder = 0; folder < COUNTERS.size(); folder++)
        {
            for (List<Doc> row : rowsIn(Set.of(folder)))
            {
                counts.add(COUNTERS.get(folder) + "R", unreadIn(row));
                counts.add(COUNTERS.get(folder) + "T", 1);
                counts.add("total", 1);
            }
        }
        data.set("mails", firstPages).set("mailCount", counts);
    }

    private Doc readContents(Doc params)
    {
        List<String> uids = List.of(params.text("uid").split("\\|"));
        List<Doc> contents = new ArrayList<>();
        for (Doc mail : matching(one -> uids.contains(one.text("uid"))))
        {
            Doc content = isMessage(mail) ? countsOf(rowOf(mail)).setAll(mail.pick("contents")) : contentOf(mail);
            contents.add(content.set("u", mail.text("uid")));
        }
        sharedByOthers.stream().filter(one -> uids.contains(one.text("uid"))).map(Mails::contentOf).forEach(contents::add);
        return Doc.of("result", contents);
    }

    /** "num" are held, "offset" wanted. */
    private Doc page(Doc params)
    {
        int category = params.integer("type");
        List<Doc> all = LIST_OF_CATEGORY.containsKey(category)
            ? rowWithKey("list " + LIST_OF_CATEGORY.get(category))
            : rowsIn(found(FOLDERS_OF_CATEGORY.get(category))).stream().map(row -> describe(row, true)).toList();
        int held = params.integer("num") - (category == WHOLE_BOX ? rowsOfOtherFolders() : 0);
        return Doc.of("result", part(all, held, params.integer("offset")));
    }

    /** The game counts them as held, though this page leaves their mails out. */
    private int rowsOfOtherFolders()
    {
        return (int) Stream.of(MODERATOR, DRAGONS).filter(folder -> !rowsIn(Set.of(folder)).isEmpty()).count();
    }

    private Doc pageConversation(Doc params)
    {
        String key = conversationKey(params.text("fromUser"), params.integer("type") == MODERATOR_MESSAGES);
        return Doc.of("result", part(rowWithKey(key), params.integer("num"), params.integer("offset")));
    }

    // Saving and deleting

    private static Doc mark(List<Doc> mails, String key, int value)
    {
        mails.forEach(mail -> mail.set(key, value));
        return new Doc();
    }

    private Doc save(Doc params)
    {
        Doc mail = byUid(params.text("uid"));
        List<Doc> saved = matching(one -> one.integer("save") == 1 && !isMessage(one));
        require(saved.stream().map(Mails::rowKey).distinct().count() < config("mail").integer("k3"), "mailSavedFull");
        return mark(List.of(mail), "save", 1);
    }

    private Doc delete(List<Doc> mails)
    {
        player().list("mails").removeAll(new HashSet<>(mails));
        return new Doc();
    }

    private static boolean hasReward(Doc mail)
    {
        return !mail.text("rewardId").isEmpty() && mail.integer("rewardStatus") != 1;
    }

    /** What has joined a saved conversation or list is kept with it. */
    private static boolean isSaved(List<Doc> row)
    {
        return row.stream().anyMatch(mail -> mail.integer("save") == 1);
    }

    private boolean isDeletable(Doc mail)
    {
        return !hasReward(mail) && !isSaved(rowOf(mail));
    }

    private static List<String> listed(Doc params, String key)
    {
        return params.text(key).isEmpty() ? List.of() : List.of(params.text(key).split(","));
    }

    /** Whole rows by "uids", and folders by "types", where each has its number less one. */
    private List<Doc> selection(Doc params)
    {
        List<String> uids = listed(params, "uids");
        List<String> folders = listed(params, "types");
        List<String> rows = matching(mail -> uids.contains(mail.text("uid"))).stream().map(Mails::rowKey).toList();
        return matching(mail -> rows.contains(rowKey(mail)) || folders.contains(String.valueOf(folderOf(mail) - 1)));
    }

    private Doc deleteSelection(Doc params)
    {
        delete(selection(params).stream().filter(this::isDeletable).toList());
        Doc counts = new Doc();
        for (String folder : listed(params, "types"))
        {
            List<Doc> left = selection(Doc.of("types", folder));
            counts.set(folder, unreadIn(left)).set("total" + folder, left.stream().map(Mails::rowKey).distinct().count());
        }
        return Doc.of("RetObj", counts);
    }

    // Claiming

    private Doc claimOne(Doc params)
    {
        return claim(List.of(byUid(params.text("uid"))));
    }

    /** The reply has the new totals. */
    private Doc claim(List<Doc> mails)
    {
        List<Doc> claimed = mails.stream().filter(Mails::hasReward).toList();
        Goods goods = claimed.stream().map(mail -> Goods.parse(mail.text("rewardId"))).reduce(Goods.NONE, Goods::and);
        mark(claimed, "rewardStatus", 1);
        Doc reply = new Doc();
        for (Doc reward : grant(goods))
        {
            int type = reward.integer("type");
            if (type == Goods.ITEM || type == Goods.EQUIP)
            {
                reply.list(type == Goods.ITEM ? "goods" : "equip").add(reward.doc("value"));
            }
            else if (TOTALS.containsKey(type))
            {
                reply.set(TOTALS.get(type), reward.number("total"));
            }
        }
        return reply;
    }

    // Writing

    /**
     * Who has no uid here gets one with his name in it, as far kings have. Of namesakes the player means his ally.
     */
    private String uidOf(String name)
    {
        String alliance = user().text("allianceId");
        Stream<Doc> namesakes = feature(Alliances.class).others().filter(one -> one.text("name").equals(name))
                                    .sorted(Comparator.comparing(one -> !one.text("allianceId").equals(alliance)));
        Stream<String> world = Stream.concat(namesakes, Stream.ofNullable(feature(WorldMap.class).strangerNamed(name)))
                                   .map(one -> one.text("uid"));
        Stream<String> box = messagesWith(name).stream().map(mail -> mail.text("fromUid"));
        return Stream.concat(box, world).findFirst().orElse(UNKNOWN + name);
    }

    private List<Doc> messagesWith(String name)
    {
        return matching(mail -> isMessage(mail) && mail.text("fromName").equals(name));
    }

    /** Kings, friends and whoever chats, ranks or applies may live where the local world doesn't reach. */
    private boolean isSomebody(String name)
    {
        String uid = uidOf(name);
        Doc alliances = data("alliance");
        Stream<Doc> far = Stream.of(feature(Friends.class).contacts(), alliances.doc("rankings").list("players"),
                                    alliances.list("applicants"), List.of(data("friends").doc("stranger")))
                              .flatMap(List::stream);
        return !uid.startsWith(UNKNOWN) || !messagesWith(name).isEmpty() ||
            feature(Kingdom.class).kingWith(uid) != null || feature(Chats.class).hasSpeaker(name) ||
            far.anyMatch(one -> one.text("name").equals(name));
    }

    /** A conversation shows its partner by its newest message, whoever wrote that. */
    private Doc faceOf(String partner)
    {
        Stream<Doc> world = Stream.concat(feature(Alliances.class).others().filter(one -> one.text("uid").equals(partner)),
                                          Stream.ofNullable(feature(WorldMap.class).lord(partner)))
                                .map(one -> one.copy().set("alliance", one.text("abbr")));
        Stream<Doc> box = matching(mail -> isMessage(mail) && mail.text("fromUid").equals(partner)).stream();
        return Stream.concat(world, box).findFirst().orElse(new Doc()).pick("pic", "picVer", "alliance");
    }

    private String partnerOf(Doc params)
    {
        // A letter to the alliance comes back to who wrote it.
        return !params.text("allianceId").isEmpty() ? uid()
            : params.has("targetUid")               ? params.text("targetUid")
                                                    : uidOf(params.text("name"));
    }

    private Doc keepSent(Doc params, int type)
    {
        String partner = partnerOf(params);
        Doc message = params.pick("title", "contents", "sendLocalTime").set("type", type).set("status", 1);
        keep(message.setAll(faceOf(partner)).set("fromName", params.text("name")).set("fromUid", partner).set("toUid", partner));
        return message.pick("uid", "toUid", "sendLocalTime").setAll(countsOf(rowOf(message)));
    }

    private Doc send(Doc params)
    {
        require(!params.text("name").isEmpty() && !params.text("contents").isEmpty());
        boolean isToAlliance = partnerOf(params).equals(uid());
        require(!isToAlliance || isMember(), IN_NO_ALLIANCE);
        int type = params.integer("type");
        // A conversation begins on somebody's page, and only then asks for what is unread: nobody has typed that name.
        boolean isTyped = type == SENT && !isToAlliance && !params.has("targetUid") && !params.has("getUnread");
        require(!isTyped || isSomebody(params.text("name")), NO_SUCH_PLAYER);
        // Any other type is a reminder, which joins no conversation.
        boolean isMessage = type == SENT || type == MODERATOR_RECEIVED;
        return isMessage ? keepSent(params, type == SENT ? SENT : MODERATOR_SENT) : new Doc();
    }

    private Doc sendGift(Doc params)
    {
        // A gift to a misspelt name would be lost.
        require(params.has("uids") || isSomebody(params.text("name")), NO_SUCH_PLAYER);
        int gift = params.integer("gift_item");
        int count = Math.max(params.integer("gift_count"), Math.max(listed(params, "uids").size(), 1)); // one for each
        pay(Goods.item(params.integer("consum_item"), 1).and(Goods.item(gift, count)));
        Doc reply = new Doc();
        if (!params.has("uids"))
        {
            reply = keepSent(params, SENT);
            byUid(reply.text("uid")).set("status", 0); // the game counts it itself
        }
        return reply.set("remainCount", item(gift).number("count"));
    }
}
