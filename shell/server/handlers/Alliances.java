package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.HashMap;
import java.util.HashSet;
import java.util.List;
import java.util.Locale;
import java.util.Map;
import java.util.Set;
import java.util.stream.Collectors;
import java.util.stream.IntStream;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * The alliances, their members and news, and how the player comes into one and out of it.
 *
 * Other features ask own() for the record of the player's alliance, which a log-in tells, and members() for its
 * members. The player's part in it (his "rank", "point", "accPoint") stands in the record alone.
 */
public final class Alliances extends Feature
{
    public static final int LEADER = 5;
    public static final int CITY_ATTACKED = 1; // kinds of news
    public static final int RESEARCH = 2;
    public static final int JOINED = 3;
    public static final int LEFT = 4;
    public static final int PLACED = 9;
    public static final int TO_PLACE = 10;

    private static final int GREETING = 1; // what a newcomer waits for
    private static final int RECOMMENDED = 2; // lists for newcomers
    private static final int PAGE = 10;
    private static final int PLAYER_PAGE = 8;
    private static final int FIRST_JOIN_GOLD = 200; // as the finder promises
    private static final String[] ACCOUNT = {"point", "accPoint", "donateCDTime", "donateAvailable"}; // the player's own
    private static final String DEFAULT_FLAG = "Allance_flay";
    private static final Duration THINKING = Duration.ofSeconds(30);
    private static final String[] PICTURES = {"g008", "g015", "g044"};
    /** What everybody may know of an alliance. */
    private static final String[] PROFILE = {
        "uid", "alliancename", "abbr", "icon", "country", "language", "recruit", "curMember", "maxMember", "fightpower",
        "learderName", "learderUid", "intro", "castleRestriction", "powerRestriction"};
    private static final String[] RANK_NAMES = {"rankone", "ranktwo", "rankthree", "rankfour", "rankfive"};

    private Doc content;
    private final Map<String, List<Doc>> members = new HashMap<>(); // by alliance, as far as they were asked for
    private final Set<String> applied = new HashSet<>();            // the alliances that the player asked to take him
    private final Set<String> invited = new HashSet<>();
    private Set<String> hidden = Set.of(); // whom the list of strangers left out when it was begun
    private List<Doc> applicants;
    private final List<Doc> news = new ArrayList<>(); // of the player's alliance, the newest first
    private long share; // of the power of his alliance: what the player had when he came

    @Override
    protected void register()
    {
        onNewPlayer(this::setUp);
        onLogIn(data -> {
            if (isMember())
            {
                data.doc("alliance").set("applyCount", isManager() ? applicants.size() : 0);
            }
        });

        on("al.search", this::search);
        on("al.rank", params -> list(params.text("allianceId")));
        on("al.event", this::tellNews);

        on("al.apply", this::apply);
        on("al.join", params -> {
            join(params.text("allianceId"));
            return new Doc();
        });
        on("al.auto.add", params -> joinAny());
        on("al.cancelapply", params -> {
            applied.remove(params.text("allianceId"));
            return new Doc();
        });
        on("al.userapplylist", params -> page(all().stream().filter(this::isApplied).toList(), 1));
        on("al.name", params -> Doc.of("result", isTaken("alliancename", params.text("name")) ? 1 : 0));
        on("al.abbr", params -> Doc.of("result", isTaken("abbr", params.text("abbr")) ? 1 : 0));
        on("al.create", this::create);
        on("al.leave.v2", params -> {
            require(own().integer("rank") != LEADER);
            leave();
            return new Doc();
        });
        on("al.dismiss", params -> {
            require(own().integer("rank") == LEADER);
            String uid = own().text("uid");
            feature(Territories.class).clear();
            leave();
            content.list("alliances").removeIf(alliance -> alliance.text("uid").equals(uid));
            members.remove(uid);
            return new Doc();
        });

        on("al.applylist", params -> {
            require(isManager());
            return Doc.of("total", applicants.size(), "list", applicants);
        });
        on("al.acceptapply", params -> decide(params, true));
        on("al.refuseapply", params -> decide(params, false));
        on("al.acceptinvite", this::acceptInvitation);
        on("al.greet", params -> {
            Doc newcomer = member(params.text("uid"));
            List<String> answers = content.texts("greeted");
            feature(Chats.class).say(newcomer, answers.get(newcomer.text("name").length() % answers.size())
                                                   .replace("{0}", user().text("name")));
            return new Doc();
        });
        on("al.searchuser", params -> {
            hidden = params.integer("page") <= 1
                ? Stream.concat(invited.stream(), everyMember()).collect(Collectors.toSet()) : hidden;
            return searchPlayers(params, strangers().filter(one -> !hidden.contains(one.text("uid"))));
        });
        on("world.search.user", params -> searchPlayers(params, others()));
        on("al.invite", params -> {
            require(isMember() && feature(AllianceManagement.class).may("invite"));
            String uid = params.text("playerId");
            if (invited.add(uid))
            {
                String alliance = own().text("uid");
                after(THINKING, () -> acceptedInvitation(uid, alliance));
            }
            return new Doc();
        });
    }

    private void setUp()
    {
        content = data("alliance");
        if (!isMember())
        {
            player().set("alliance", new Doc()); // "init" has the one of a player who is
        }
        after(Duration.ZERO, () -> share = feature(Profiles.class).power()); // other features are still adding it up
        applicants = new ArrayList<>();
        content.list("applicants").forEach(person -> addApplicant(person.set("pointId", cityOf(person.integer("uid")))));
        for (Doc event : content.list("events"))
        {
            long time = now() - Duration.ofMinutes(event.number("minutesAgo")).toMillis();
            news.add(event.pick("t", "p").set("ct", String.valueOf(time)));
        }
    }

    // For other features

    /** He may invite, and decide on applicants. */
    public boolean isManager()
    {
        return isMember() && own().integer("rank") >= LEADER - 1;
    }

    /** The record of the player's alliance, to read and to change; refuses while he has none. */
    public Doc own()
    {
        require(isMember());
        return player().doc("alliance");
    }

    /** The members of the player's alliance, himself included: "uid", "name", "rank", "power", "online" ... */
    public List<Doc> members()
    {
        return membersOf(own());
    }

    /** The others. */
    List<Doc> allies()
    {
        return members().stream().filter(one -> !one.text("uid").equals(uid())).toList();
    }

    /** A member; refuses when there is none. */
    public Doc member(String uid)
    {
        return found(Doc.find(members(), "uid", uid));
    }

    /** A member, the player included, or anybody who can be searched; refuses when there is none. */
    public Doc player(String uid)
    {
        Stream<Doc> known = isMember() ? members().stream().map(one -> one.copy().setAll(own().pick("abbr", "alliancename")))
                                       : Stream.empty();
        return found(Stream.concat(known, others()).filter(one -> one.text("uid").equals(uid)).findFirst().orElse(null));
    }

    /** Everybody but the player, with "allianceId" and "abbr" if he is in an alliance. */
    public Stream<Doc> others()
    {
        Set<String> seen = new HashSet<>(Set.of(uid()));
        Stream<Doc> members = all().stream().flatMap(alliance -> membersOf(alliance).stream()
                                                         .map(one -> one.copy().setAll(alliance.pick("abbr", "alliancename"))
                                                                         .set("allianceId", alliance.text("uid"))));
        return Stream.of(members, neighbours(), data("friends").list("contactList").stream(), strangers())
            .flatMap(some -> some)
            .filter(one -> seen.add(one.text("uid")));
    }

    /** Whose cities stand near the player's. */
    private Stream<Doc> neighbours()
    {
        return data("world").list("landmarks").stream()
            .filter(city -> !city.text("o").isEmpty() && !city.text("uid").isEmpty())
            .map(city -> city.pick("uid", "pic").setAll(Doc.of("name", city.text("o"), "allianceId", city.text("ai"),
                                                               "abbr", city.text("asn"), "alliancename", city.text("afn"),
                                                               "mainCityLv", city.integer("l"), "online", 1)));
    }

    public void remove(Doc member)
    {
        members().remove(member);
        invited.remove(member.text("uid"));
        own().add("curMember", -1);
        own().add("fightpower", -member.number("power"));
        push("push.al.update", Doc.of("alliance", own()));
        report(LEFT, member.text("uid"), member.text("name"));
    }

    /** All alliances, as everybody may see them. */
    public List<Doc> all()
    {
        List<Doc> all = new ArrayList<>(content.list("alliances"));
        if (isMember())
        {
            all.removeIf(alliance -> alliance.text("uid").equals(own().text("uid")));
            all.add(own());
        }
        return all.stream()
            .map(alliance -> alliance.pick(PROFILE).set("applied", isApplied(alliance) ? 1 : 0))
            .sorted(Comparator.comparing((Doc alliance) -> -alliance.number("fightpower")))
            .toList();
    }

    /** Adds to the news of the player's alliance, and tells him. */
    public void report(int kind, Object... words)
    {
        push("push.al.event", note(kind, words));
    }

    /** Adds to them what he reads when he opens them. */
    Doc note(int kind, Object... words)
    {
        // The game orders them by the second.
        long time = news.isEmpty() ? now() : Math.max(now(), news.get(0).number("ct") + 1000);
        Doc event = Doc.of("t", kind, "p", List.of(words), "ct", String.valueOf(time));
        news.add(0, event);
        return event;
    }

    // Members

    private List<Doc> membersOf(Doc alliance)
    {
        List<Doc> list = members.computeIfAbsent(alliance.text("uid"), uid -> new ArrayList<>(populate(alliance)));
        if (isMember() && alliance.text("uid").equals(own().text("uid")))
        {
            Doc self = Doc.find(list, "uid", uid());
            if (self == null)
            {
                self = new Doc();
                list.add(self);
            }
            self.setAll(user().pick("uid", "name", "pic", "picVer"))
                .setAll(Doc.of("rank", own().integer("rank"), "power", feature(Profiles.class).power(),
                               "kills", player().doc("playerInfo").number("armyKill"), "online", 1, "lang", "en",
                               "pointId", city(), "mainCityLv", castleLevel()));
        }
        return list;
    }

    /** All but the player. Their uids count on from the leader's. */
    private List<Doc> populate(Doc alliance)
    {
        boolean hasPlayer = isMember() && alliance.text("uid").equals(own().text("uid"));
        int count = alliance.integer("curMember") - (hasPlayer ? 1 : 0);
        int first = alliance.integer("learderUid");
        int shift = Math.floorMod(alliance.text("uid").hashCode() - "a1".hashCode(), 50); // so that no two are alike
        return IntStream.range(0, count)
            .mapToObj(i -> person(first + i, i, shift)
                               .set("name", i == 0 ? alliance.text("learderName") : nameOf(first + i, i, shift))
                               .set("rank", i == 0 ? LEADER : 1 + Math.max(0, 3 - i * 8 / count)))
            .toList();
    }

    private Doc person(int uid, int number, int shift)
    {
        boolean isOnline = number % 3 != 1;
        Doc person = Doc.of("uid", String.valueOf(uid), "name", nameOf(uid, number, shift), "pic", PICTURES[(number + shift) % PICTURES.length],
                      "picVer", 0, "power", (260000 / (number + 2) + number * 37) * (100 - shift) / 100, "kills", number * 113 % 4000,
                      "online", isOnline ? 1 : 0, "offLineTime", isOnline ? 0 : now() - number * 2_340_000L,
                      "mainCityLv", 4 + number * 5 % 17, "lang", number % 4 == 3 ? "fr" : "en", "pointId", cityOf(uid));
        Doc ranked = feature(Rankings.class).figuresOf(String.valueOf(uid));
        return ranked.isEmpty() ? person
                                : person.setAll(Doc.of("power", ranked.number("power"), "kills", ranked.number("armyKill"),
                                                       "mainCityLv", ranked.integer("castle")));
    }

    /** Other alliances' members have the same names, and a number as players take it when a name is gone. */
    private String nameOf(int uid, int number, int shift)
    {
        @SuppressWarnings("unchecked") List<String> names = (List<String>) content.get("names");
        int round = number / names.size();
        String name = names.get((number + shift) % names.size());
        return shift != 0 ? name + (100 + uid * 37 % 900) : round == 0 ? name : name + " " + "I".repeat(round + 1);
    }

    /** Who has no city on the map is said to live somewhere near the player. */
    private int cityOf(int uid)
    {
        int city = feature(WorldMap.class).cityOf(String.valueOf(uid));
        int home = city();
        return city != 0 ? city
                         : WorldMap.indexOf(WorldMap.xOf(home) + 4 + uid % 40, WorldMap.yOf(home) + 4 + uid / 7 % 40);
    }

    private Doc list(String uid)
    {
        Doc alliance = isMember() && own().text("uid").equals(uid) ? own() : found(content.find("alliances", "uid", uid));
        Doc names = new Doc();
        for (int i = 0; i < RANK_NAMES.length; i++)
        {
            if (!alliance.text(RANK_NAMES[i]).isEmpty())
            {
                names.set(String.valueOf(i + 1), alliance.text(RANK_NAMES[i]));
            }
        }
        return Doc.of("rankName", names, "list", membersOf(alliance));
    }

    private void addApplicant(Doc person)
    {
        applicants.add(person.setAll(Doc.of("playerId", person.text("uid"), "playerName", person.text("name"))));
    }

    /** Who may come into the player's alliance, and hasn't asked or been asked yet. */
    Stream<Doc> candidates()
    {
        Doc alliance = own();
        Set<String> known = Stream.of(invited.stream(), everyMember(), applicants.stream().map(one -> one.text("uid")))
                                .flatMap(uids -> uids).collect(Collectors.toSet());
        return strangers().filter(one -> !known.contains(one.text("uid")) &&
                                             one.number("power") >= alliance.number("powerRestriction") &&
                                             one.number("mainCityLv") >= alliance.number("castleRestriction"));
    }

    /** Gives whether the player has to decide. An open alliance takes everybody, and others decide where he may not. */
    boolean receive(Doc person)
    {
        require(own().integer("curMember") < own().integer("maxMember"));
        boolean decides = isManager() && own().integer("recruit") == 0;
        if (decides)
        {
            addApplicant(person);
            push("push.alliance.apply", Doc.of("num", applicants.size()));
        }
        else
        {
            admit(person);
        }
        return decides;
    }

    boolean isApplicant(String uid)
    {
        return applicant(uid) != null;
    }

    /** Null for anybody else. */
    Doc applicant(String uid)
    {
        return Doc.find(applicants, "uid", uid);
    }

    /** Of all its members. */
    long killsOf(Doc alliance)
    {
        return membersOf(alliance).stream().mapToLong(one -> one.number("kills")).sum();
    }

    /** Its leader has given the player that rank. */
    void promote(int rank)
    {
        own().set("rank", rank);
        push("player.rank", own().pick("rank"));
        if (rank == LEADER - 1)
        {
            push("push.alliance.apply", Doc.of("num", applicants.size()));
        }
    }

    private Doc decide(Doc params, boolean accepted)
    {
        require(isManager());
        require(!accepted || own().integer("curMember") < own().integer("maxMember"));
        feature(Mails.class).answer(params.text("mailId")); // also when the list of applicants has settled it
        Doc person = found(Doc.find(applicants, "uid", params.text("playerId")));
        applicants.remove(person);
        if (accepted)
        {
            admit(person);
        }
        push("push.alliance.apply.handle", Doc.of("num", applicants.size()));
        return new Doc();
    }

    private void admit(Doc person)
    {
        if (applicants.removeIf(one -> one.text("uid").equals(person.text("uid")))) // and was invited as well
        {
            push("push.alliance.apply.handle", Doc.of("num", applicants.size()));
        }
        feature(Newcomers.class).settleLetters();
        members().add(person.copy().setAll(Doc.of("rank", 1, "online", 1, "lang", "en", "jointime", now())));
        own().add("curMember", 1);
        own().add("fightpower", person.number("power"));
        push("push.al.update", Doc.of("alliance", own()));
        push("push.newplayer.addal", person.pick("uid", "name", "pic").set("msgType", GREETING));
        report(JOINED, person.text("uid"), person.text("name"));
    }

    /** A stranger has thought about the player's invitation. */
    private void acceptedInvitation(String uid, String alliance)
    {
        boolean isOpen = isMember() && own().text("uid").equals(alliance) &&
            own().integer("curMember") < own().integer("maxMember") && everyMember().noneMatch(uid::equals);
        if (isOpen)
        {
            strangers().filter(one -> one.text("uid").equals(uid)).findFirst().ifPresent(this::admit);
        }
    }

    /** The uids of who is known to be in an alliance, whichever it is. */
    private Stream<String> everyMember()
    {
        return members.values().stream().flatMap(List::stream).map(one -> one.text("uid"));
    }

    /** Players without an alliance, at the start. */
    private Stream<Doc> strangers()
    {
        @SuppressWarnings("unchecked") List<String> names = (List<String>) content.get("strangers");
        return IntStream.range(0, names.size()).mapToObj(i -> person(3000101 + i, i, 0).set("name", names.get(i)));
    }

    private Doc searchPlayers(Doc params, Stream<Doc> players)
    {
        String key = (params.text("key") + params.text("name")).toLowerCase(Locale.ROOT);
        List<Doc> fitting = players.filter(one -> one.text("name").toLowerCase(Locale.ROOT).contains(key)).toList();
        Doc page = pageOf(fitting, params.integer("page"), PLAYER_PAGE);
        return page.set("list", page.list("list").stream().map(this::withPower).toList());
    }

    /** Of most players the world knows no power: it is what their profile says. */
    private Doc withPower(Doc person)
    {
        return person.copy().set("power", feature(Profiles.class).briefly(person.text("uid")).number("power"));
    }

    // Finding one

    private static Doc pageOf(List<Doc> all, int page, int size)
    {
        return Doc.of("total", all.size(), "list", all.stream().skip(Math.max(page - 1L, 0) * size).limit(size).toList());
    }

    private static Doc page(List<Doc> all, int page)
    {
        return pageOf(all, page, PAGE);
    }

    private Doc search(Doc params)
    {
        String key = params.text("key").toLowerCase(Locale.ROOT);
        boolean isRecommended = params.integer("type") == RECOMMENDED;
        return page(all().stream()
                        .filter(alliance -> !isRecommended || alliance.integer("curMember") < alliance.integer("maxMember"))
                        .filter(alliance -> (alliance.text("alliancename") + "\n" + alliance.text("abbr"))
                                                .toLowerCase(Locale.ROOT).contains(key))
                        .toList(),
                    params.integer("page"));
    }

    private boolean isApplied(Doc alliance)
    {
        return applied.contains(alliance.text("uid"));
    }

    private boolean isTaken(String key, String value)
    {
        return value.isBlank() || all().stream().anyMatch(alliance -> alliance.text(key).equalsIgnoreCase(value));
    }

    private Doc tellNews(Doc params)
    {
        require(isMember());
        long last = params.number("lastEventTime");
        return Doc.of("eventNum", news.size(),
                      "event", news.stream().filter(event -> last == 0 || event.number("ct") < last).limit(PAGE).toList());
    }

    // Coming and going

    private Doc apply(Doc params)
    {
        require(!isMember());
        Doc alliance = found(content.find("alliances", "uid", params.text("allianceId")));
        require(alliance.integer("curMember") < alliance.integer("maxMember"));
        if (alliance.integer("recruit") == 1)
        {
            return Doc.of("join", 1, "alliance", enter(alliance, 1));
        }
        applied.add(alliance.text("uid"));
        after(THINKING, () -> {
            if (isApplied(alliance) && !isMember())
            {
                join(alliance.text("uid"));
            }
        });
        return new Doc();
    }

    /** The game learns it by a push. */
    private void join(String uid)
    {
        require(!isMember());
        Doc alliance = found(content.find("alliances", "uid", uid));
        require(alliance.integer("curMember") < alliance.integer("maxMember"));
        push("push.al.join", Doc.of("alliance", enter(alliance, 1),
                                    "userforal", user().pick("thismonthsigndays", "currentday", "alsignrewardlog")));
    }

    /** By a letter. */
    private Doc acceptInvitation(Doc params)
    {
        require(!isMember());
        String letter = params.text("mailId");
        String inviter = feature(Mails.class).byUid(letter).doc("detail").text("allianceId");
        Doc alliance = found(content.find("alliances", "uid", inviter));
        require(alliance.integer("curMember") < alliance.integer("maxMember"));
        feature(Mails.class).answer(letter);
        return Doc.of("allianceInfo", Doc.of("alliance", enter(alliance, 1)));
    }

    private Doc joinAny()
    {
        Doc open = all().stream()
            .filter(one -> one.integer("recruit") == 1 && one.integer("curMember") < one.integer("maxMember"))
            .findFirst().orElse(new Doc());
        if (!open.isEmpty())
        {
            join(open.text("uid"));
        }
        return Doc.of("allianceId", open.text("uid"));
    }

    /** The player is a member from now on, with nothing to his account but the wait for his next donation. */
    private Doc enter(Doc alliance, int rank)
    {
        String uid = alliance.text("uid");
        membersOf(alliance); // as many as there were before him
        content.list("alliances").removeIf(other -> other.text("uid").equals(uid));
        alliance.add("curMember", 1);
        share = feature(Profiles.class).power();
        alliance.add("fightpower", share);
        Doc account = player().doc("alliance").pick(ACCOUNT);
        player().set("alliance", alliance.setAll(account).setAll(
                                     Doc.of("rank", rank, "jointime", now(), "point", 0, "accPoint", 0)));
        user().set("allianceId", uid);
        applied.clear();
        invited.clear();
        applicants.clear();
        news.clear();
        note(JOINED, uid(), user().text("name"));
        if (user().integer("isfirstJoin") == 1)
        {
            grant(Goods.gold(FIRST_JOIN_GOLD));
            push("push.pay", Doc.of("gold", gold()));
        }
        beginMembership();
        return alliance;
    }

    private Doc create(Doc params)
    {
        if (isMember() && own().integer("rank") == LEADER && own().text("alliancename").equals(params.text("name")))
        {
            return Doc.of("alliance", own()).set("gold", gold()); // he has missed it
        }
        Doc cost = config("alliance_cost");
        int castle = castleLevel();
        require(!isMember() && !isTaken("alliancename", params.text("name")));
        require(castle >= cost.integer("k8"), "115506");
        pay(Goods.gold(castle >= cost.integer("k6") ? 0 : cost.number("k5")));

        Doc user = user();
        String uid = newUuid("alliance");
        Doc alliance = Doc.of("uid", uid, "alliancename", params.text("name"), "abbr", newTag(params), "curMember", 0,
                              "maxMember", 50, "recruit", 0, "country", "GB", "learderUid", user.text("uid"),
                              "learderName", user.text("name"), "announce", "")
                           .setAll(params.pick("icon", "intro", "language"));
        if (alliance.text("icon").isEmpty())
        {
            alliance.set("icon", DEFAULT_FLAG);
        }
        members.put(uid, new ArrayList<>());
        return Doc.of("alliance", enter(alliance, LEADER)).set("gold", gold());
    }

    private String newTag(Doc params)
    {
        String tag = params.text("abbr").isEmpty() ? params.text("name").replace(" ", "") : params.text("abbr");
        tag = tag.substring(0, tag.offsetByCodePoints(0, Math.min(3, tag.codePointCount(0, tag.length()))));
        return tag.toUpperCase(Locale.ROOT);
    }

    /** Also when he is thrown out. */
    public void leave()
    {
        Doc alliance = own();
        membersOf(alliance).removeIf(one -> one.text("uid").equals(uid()));
        alliance.add("curMember", -1);
        alliance.set("fightpower", Math.max(alliance.number("fightpower") - share, 0));
        player().set("alliance", alliance.pick(ACCOUNT));
        alliance.keySet().removeAll(List.of(ACCOUNT));
        alliance.keySet().removeAll(List.of("rank", "jointime"));
        user().set("allianceId", "").set("isfirstJoin", 0);
        content.list("alliances").add(alliance);
        news.clear();
        beginMembership();
    }
}
