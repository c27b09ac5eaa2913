package server.handlers;

import java.time.DayOfWeek;
import java.time.Duration;
import java.time.Instant;
import java.time.ZoneOffset;
import java.util.Arrays;
import java.util.Comparator;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** The sciences of the player's alliance: members fill their stars with donations, then a manager has them researched. */
public final class AllianceScience extends Feature
{
    private static final String TOO_LONG_WAIT = "115802";
    private static final int PROGRESS_OF_STAR = 100;
    private static final Duration WAIT_OF_DONATION = Duration.ofMinutes(5);
    private static final Duration RESEARCH = Duration.ofMinutes(10);
    private static final int[] CHANCES = {Goods.WOOD, Goods.FOOD}; // in turn, for the first offer
    private static final String[] PERIODS = {"today", "week", "all"};

    // By the player, to this alliance, in each of the periods; and what he has earned by that
    private final long[] donated = new long[PERIODS.length];
    private final long[] earned = new long[PERIODS.length];
    private final Map<String, long[]> alliesDonated = new HashMap<>(); // likewise, by their uids
    private int offersMade;

    @Override
    protected void register()
    {
        onEffect(number -> !isMember() ? 0 : all().stream()
            .filter(science -> science.integer("para1") == number).mapToDouble(science -> science.real("para2")).sum());
        onLogIn(data -> data.set("allianceScience", isMember() ? all() : List.of()));
        onMembership(() ->
        {
            begin(PERIODS.length);
            if (isMember())
            {
                List<Doc> sciences = all();
                Doc alliance = own().set("allianceScience", sciences); // for the reply that he joins by
                after(Duration.ZERO, () -> {
                    alliance.remove("allianceScience");
                    sciences.forEach(science -> push("push.al.science", science));
                });
            }
        });
        onNewDay(() -> begin(dayOf(now()) == DayOfWeek.MONDAY ? 2 : 1));
        on("al.science.fresh", params ->
        {
            push("push.al.science", science(params)); // a new member does not know it yet
            return offers(science(params)).set("scienceId", params.integer("scienceId"));
        });
        on("al.science.donate", this::donate);
        on("al.science.donate.cd", params -> endWait());
        on("al.science.research", this::research);
        for (int i = 0; i < PERIODS.length; i++)
        {
            int period = i;
            on("al.donate.rank." + PERIODS[i], params -> ranking(period));
        }
    }

    /** The first so many periods. */
    private void begin(int periods)
    {
        Arrays.fill(donated, 0, periods, 0);
        Arrays.fill(earned, 0, periods, 0);
        alliesDonated.values().forEach(periodsOf -> Arrays.fill(periodsOf, 0, periods, 0));
    }

    private static DayOfWeek dayOf(long time)
    {
        return Instant.ofEpochMilli(time).atOffset(ZoneOffset.UTC).getDayOfWeek();
    }

    private Doc own()
    {
        return feature(Alliances.class).own();
    }

    /** They stand in the alliance's record, and go with it. */
    private List<Doc> all()
    {
        List<Doc> states = own().list("sciences");
        for (Doc row : rows("alliancescience"))
        {
            if (own().find("sciences", "scienceId", row.text("id")) == null)
            {
                states.add(tellValues(Doc.of("scienceId", row.integer("id"), "level", 0, "star", 1, "currentPro", 0,
                                             "needPro", PROGRESS_OF_STAR, "para1", row.text("para1"))));
            }
        }
        return states;
    }

    /** Of all sciences together. */
    long levels()
    {
        return all().stream().mapToLong(science -> science.number("level")).sum();
    }

    private Doc science(Doc params)
    {
        all();
        return found(own().find("sciences", "scienceId", params.text("scienceId")));
    }

    private Doc tellValues(Doc science)
    {
        int level = science.integer("level");
        int step = row(science.text("scienceId")).integer("step");
        return science.set("para2", level * step).set("nextPara2", (level + 1) * step);
    }

    private boolean isFull(Doc science)
    {
        return science.integer("star") == row(science.text("scienceId")).integer("donate")
            && science.integer("currentPro") >= science.integer("needPro");
    }

    // Donations

    private Doc offers(Doc science)
    {
        int cost = 500 * (science.integer("level") + 1);
        int resource = CHANCES[offersMade++ % CHANCES.length];
        science.setAll(Doc.of("lowRes", resource, "lowNum", cost, "lowContribute", 10, "lowProgress", 20,
                              "midRes", Goods.GOLD, "midNum", 5, "midContribute", 25, "midProgress", 50, "midAvailable", 1,
                              "highRes", Goods.GOLD, "highNum", 20, "highContribute", 60, "highProgress", 100,
                              "highAvailable", science.integer("level") > 0 ? 1 : 0));
        return science.pick("lowRes", "lowNum", "lowContribute", "lowProgress", "midRes", "midNum", "midContribute",
                            "midProgress", "midAvailable", "highRes", "highNum", "highContribute", "highProgress",
                            "highAvailable");
    }

    private Doc donate(Doc params)
    {
        Doc science = science(params);
        String offer = List.of("low", "mid", "high").get(params.integer("option") - 1);
        long waitsUntil = Math.max(own().number("donateCDTime"), now());
        require(!isFull(science) && science.number("finishTime") <= now() && science.number(offer + "Num") > 0);
        require(own().number("donateAvailable") != 0 || waitsUntil <= now(), TOO_LONG_WAIT);
        pay(Goods.of(science.integer(offer + "Res"), science.number(offer + "Num")));

        int contribution = science.integer(offer + "Contribute");
        for (int period = 0; period < PERIODS.length; period++)
        {
            earned[period] += contribution;
            donated[period] += science.integer(offer + "Progress");
        }
        own().add("point", contribution);
        own().add("accPoint", contribution);
        waitsUntil += WAIT_OF_DONATION.toMillis();
        boolean isTired = waitsUntil - now() >= config("alliance_science").number("k6") * 1000;
        own().set("donateCDTime", waitsUntil).set("donateAvailable", isTired ? 0 : 1);

        fill(science, science.integer(offer + "Progress"));
        Doc options = offers(science);
        return science.copy()
            .setAll(own().pick("point", "accPoint", "donateCDTime", "donateAvailable"))
            .setAll(feature(AllianceRewards.class).contribute(contribution))
            .setAll(Doc.of("gold", gold(), "resource", resources(), "options", options));
    }

    private void fill(Doc science, int progress)
    {
        science.add("currentPro", progress);
        if (science.integer("currentPro") >= PROGRESS_OF_STAR && !isFull(science))
        {
            science.add("star", 1);
            science.add("currentPro", -PROGRESS_OF_STAR);
        }
    }

    /** Another member's donation, to the science that has come farthest on the lowest level. */
    void donateAsAlly(Doc ally, int progress)
    {
        long levels = levels();
        Doc science = found(all().stream()
                                .filter(one -> !isFull(one) && one.number("finishTime") <= now() && !isMastered(one) &&
                                                   row(one.text("scienceId")).number("points") <= levels)
                                .min(Comparator.comparingLong((Doc one) -> one.number("level"))
                                         .thenComparingLong(one -> -one.number("star") * PROGRESS_OF_STAR - one.number("currentPro")))
                                .orElse(null));
        fill(science, progress);
        long[] given = alliesDonated.computeIfAbsent(ally.text("uid"), uid -> new long[PERIODS.length]);
        Arrays.setAll(given, period -> given[period] + progress);
        push("push.al.science", science);
    }

    private boolean isMastered(Doc science)
    {
        return science.integer("level") >= row(science.text("scienceId")).integer("max_lv");
    }

    private Doc endWait()
    {
        long left = Math.max(own().number("donateCDTime") - now(), 0) / 1000;
        pay(Goods.gold(left == 0 ? 0 : Math.max(left / config("alliance_science").number("k4"), 1)));
        own().set("donateCDTime", 0).set("donateAvailable", 1);
        return Doc.of("gold", gold());
    }

    // Research

    private Doc research(Doc params)
    {
        require(feature(Alliances.class).isManager());
        startResearch(science(params), user());
        return new Doc();
    }

    /** By the leader, when the player may not. False when there is nothing to begin. */
    boolean researchAsAlly()
    {
        Doc full = all().stream().filter(one -> isFull(one) && !isMastered(one)).findFirst().orElse(null);
        if (full == null || feature(Alliances.class).isManager() || isResearching())
        {
            return false;
        }
        startResearch(full, feature(Alliances.class).member(own().text("learderUid")));
        return true;
    }

    private boolean isResearching()
    {
        return all().stream().anyMatch(science -> science.number("finishTime") > now());
    }

    private void startResearch(Doc science, Doc researcher)
    {
        require(isFull(science) && !isResearching());
        science.set("startTime", now()).set("finishTime", now() + RESEARCH.toMillis());
        Doc alliance = own();
        after(RESEARCH, () ->
        {
            science.add("level", 1);
            long surplus = Math.max(science.number("currentPro") - PROGRESS_OF_STAR, 0); // of the last donation
            tellValues(science.set("star", 1).set("currentPro", surplus));
            offers(science);
            if (isMember() && own() == alliance)
            {
                push("push.al.science", science);
            }
        });
        push("push.al.science", science);
        feature(Alliances.class)
            .report(Alliances.RESEARCH, researcher.text("uid"), researcher.text("name"), science.text("scienceId"));
    }

    /** Of the members; the longer the period, the more they have given. */
    private Doc ranking(int period)
    {
        int share = period + 1;
        long end = player().number("tomorrow") * 1000;
        while (PERIODS[period].equals("week") && dayOf(end) != DayOfWeek.MONDAY)
        {
            end += Duration.ofDays(1).toMillis();
        }
        boolean isForAllTime = period == PERIODS.length - 1;
        long before = isForAllTime ? own().number("point") - earned[period] : 0; // he had earned it at the start
        List<Doc> rows = feature(Alliances.class).members().stream()
            .map(one -> {
                boolean isPlayer = one.text("uid").equals(uid());
                long given = alliesDonated.getOrDefault(one.text("uid"), new long[PERIODS.length])[period];
                long earlier = one.has("jointime") ? 0 : one.number("power") / 300 * share; // a newcomer begins
                return one.pick("uid", "name", "pic", "picVer", "rank")
                    .set("alliance_honor", isPlayer ? earned[period] + before : (earlier + given) / 2)
                    .set("donation", isPlayer ? donated[period] + 2 * before : earlier + given);
            })
            .sorted(Comparator.comparing((Doc one) -> -one.number("donation")))
            .toList();
        return Doc.of("donateRank", rows, "refreshTime", end);
    }
}
