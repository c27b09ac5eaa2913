package server;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.Set;
import java.util.function.Consumer;
import java.util.function.Function;
import java.util.function.IntToDoubleFunction;

/**
 * The server's side of a feature: a public class in "handlers", where it is found without being listed.
 *
 * It lives as long as the player. What a log-in tells belongs into player(); what only the server knows, into its own
 * fields. One thing runs at a time, so nothing needs a lock. Times are milliseconds on the server's clock.
 */
public abstract class Feature
{
    /** The query's values are texts. */
    public record WebRequest(String path, Doc query, byte[] body)
    {
    }

    private static final int CASTLE = 400000;

    Realm realm;

    /** Says what the feature answers. Other features are there by now, the player is not. */
    protected abstract void register();

    // For register()

    /** From a command's parameters to its reply. A Refusal ends it; null is no reply. */
    protected final void on(String key, Function<Doc, Doc> handler)
    {
        realm.addHandler(key, handler, this);
    }

    /** Each time that the game logs in, ahead of its data, with the zone of the server that it has chosen for that. */
    protected final void onArrival(Consumer<String> note)
    {
        realm.arrivals.add(note);
    }

    /** Once, when his document has been read from "init": for what is better made than written down. */
    protected final void onNewPlayer(Runnable setUp)
    {
        realm.setUps.add(setUp);
    }

    /** Each log-in is told a copy of the player, which this may add to: what follows from the clock, or from fields. */
    protected final void onLogIn(Consumer<Doc> complete)
    {
        realm.logInHooks.add(complete);
    }

    /** Each time that another feature has carried out this command. */
    protected final void onDone(String key, Runnable note)
    {
        realm.notes.computeIfAbsent(key, none -> new ArrayList<>()).add(note);
    }

    /** Whenever the player may have changed: behind a reply, and after planned work. */
    protected final void onChange(Runnable look)
    {
        realm.watchers.add(look);
    }

    /** Each time that the server's day has ended, whether or not the player is there. */
    protected final void onNewDay(Runnable begin)
    {
        realm.mornings.add(begin);
    }

    /** Each time that the player has come into an alliance or out of one; the record of the former is gone by then. */
    protected final void onMembership(Runnable begin)
    {
        realm.memberships.add(begin);
    }

    /**
     * "vip.score" is told by "player.info" whenever it has changed: no handler need think of it. For totals that the game
     * takes as they are, not for those that it also adds up by itself, such as the power of buildings.
     */
    protected final void tells(String path, String push)
    {
        realm.figures.add(new Realm.Figure(path, push));
    }

    /**
     * What others do, such as a neighbour who sends scouts. It refuses when there is no occasion. A test brings it about
     * with {"do": "happen", "what": name, "params": {...}}; by itself it happens when the feature Stories says so.
     */
    protected final void happens(String name, Consumer<Doc> run)
    {
        realm.happenings.put(name, run);
    }

    /** Every few seconds while the player is there and the clock runs, so not in a test: for the feature Stories. */
    protected final void onLeisure(Runnable look)
    {
        realm.leisures.add(look);
    }

    /** Answers the web's requests whose path begins so, with bytes, a text or a Doc; null leaves it to "www". */
    protected final void onWeb(String path, Function<WebRequest, Object> page)
    {
        realm.pages.put(path, page);
    }

    /** From the number of an effect to what this feature adds to it. */
    protected final void onEffect(IntToDoubleFunction share)
    {
        realm.effects.add(share);
    }

    /** Another handler, for what it offers: feature(Queues.class).start(...). */
    protected final <Other extends Feature> Other feature(Class<Other> type)
    {
        return realm.feature(type);
    }

    // What the server knows

    /** What "login.init" tells. A change to it lasts. */
    protected final Doc player()
    {
        return realm.player();
    }

    /** His "user": "name", "level", "allianceId" ... */
    protected final Doc user()
    {
        return player().doc("user");
    }

    protected final String uid()
    {
        return user().text("uid");
    }

    /** Of an alliance. */
    protected final boolean isMember()
    {
        return !user().text("allianceId").isEmpty();
    }

    /** The main tile of the player's, on the map; 0 while it is a ruin. */
    protected final int city()
    {
        return player().doc("world").integer("point");
    }

    protected final int castleLevel()
    {
        Doc castle = player().find("building", "itemId", CASTLE);
        return castle == null ? 0 : castle.integer("level");
    }

    /** As a log-in would get it now. */
    protected final Doc logInData()
    {
        return realm.logInData();
    }

    /** A group of "dataConfig". */
    protected final Doc config(String group)
    {
        return player().doc("dataConfig").doc(group);
    }

    /** One of the game's texts, in the player's language: for names that the game shows as they come. */
    protected final String text(String id)
    {
        return realm.state.text(id);
    }

    /** What the player reads: "en", "fr" ... */
    protected final String language()
    {
        return realm.state.getLanguage();
    }

    /** A row of the game's tables; refuses when there is none. */
    protected final Doc row(Object id)
    {
        return found(realm.state.tables().row(id.toString()));
    }

    protected final List<Doc> rows(String group)
    {
        return realm.state.tables().group(group);
    }

    /**
     * For the game's few tables with a file of their own, such as "titans.xml": the elements of that name, each with its
     * attributes, and its content as "text".
     */
    protected final List<Doc> elements(String file, String name)
    {
        return realm.state.elements(file, name);
    }

    protected final Terrain terrain()
    {
        return realm.state.terrain();
    }

    /** "data/NAME.json", its placeholders filled: content that the game's tables don't have. */
    protected final Doc data(String name)
    {
        return realm.state.fill(DataFiles.read(realm.state.getFolder().resolve("data/" + name + ".json")));
    }

    /** The sum of an effect, from all that add to it. */
    protected final double effect(int number)
    {
        return realm.effects.stream().mapToDouble(share -> share.applyAsDouble(number)).sum();
    }

    /** "march-7": the same in every run. */
    protected final String newUuid(String kind)
    {
        return realm.newUuid(kind);
    }

    // Time and pushes

    protected final long now()
    {
        return realm.now();
    }

    /** Runs whether or not the player is there; after Duration.ZERO, right behind the reply. */
    protected final void after(Duration time, Runnable work)
    {
        at(now() + time.toMillis(), work);
    }

    /** There is no taking back: work that may have become needless looks first. */
    protected final void at(long time, Runnable work)
    {
        realm.schedule(time, work);
    }

    /** At once; from a handler, ahead of its reply. */
    protected final void push(String key, Doc params)
    {
        realm.state.push(key, params);
    }

    /** For the one feature that knows when the day ends. */
    protected final void beginDay()
    {
        realm.call(realm.mornings);
    }

    /** For the one feature that lets the player in and out. */
    protected final void beginMembership()
    {
        realm.call(realm.memberships);
    }

    /** The ids of the stores' orders that any player of this server has got. */
    protected final Set<String> deliveredOrders()
    {
        return realm.state.deliveredOrders;
    }

    /** The "user" of each game that was played on this server, as he is by now. */
    protected final List<Doc> users()
    {
        return realm.state.users();
    }

    /** Behind this reply the player is a new one, as "accounts/NAME.json" has him. */
    protected final void beginNewGame(String account)
    {
        realm.state.beginNewGame(account);
    }

    /** False when it has refused: there was no occasion. */
    protected final boolean letHappen(String name)
    {
        return realm.happen(name, new Doc()).isEmpty();
    }

    // Refusing

    protected static void require(boolean condition, String errorCode)
    {
        if (!condition)
        {
            throw new Refusal(errorCode);
        }
    }

    protected static void require(boolean condition)
    {
        require(condition, Refusal.IMPOSSIBLE);
    }

    /** Refuses null: found(player().find("mails", "uid", uid)). */
    protected static <Thing> Thing found(Thing thing)
    {
        require(thing != null);
        return thing;
    }

    // Paying and gaining

    /** All of it, or nothing and a refusal. */
    protected final void pay(Goods cost)
    {
        realm.stock.pay(cost);
    }

    /** Gives the "reward" list that tells the game of it. */
    protected final List<Doc> grant(Goods goods)
    {
        return realm.stock.grant(goods);
    }

    /** The cost with gold in place of the resources and items that the player lacks. */
    protected final Goods withGoldForLack(Goods cost)
    {
        Goods payable = Goods.NONE;
        for (Goods.Part part : cost.parts())
        {
            boolean isItem = part.type() == Goods.ITEM;
            boolean isForGold = part.type() <= Goods.SILVER || isItem;
            long lack = isForGold ? Math.max(part.amount() - realm.stock.owned(part.type(), part.id()), 0) : 0;
            long gold = lack == 0 ? 0
                        : isItem  ? lack * row(part.id()).number("price")
                                  : GoldPrices.ofResource(player().doc("dataConfig"), part.type(), lack);
            payable = payable.and(Goods.of(part.type(), part.id(), part.amount() - lack)).and(Goods.gold(gold));
        }
        return payable;
    }

    /** What it costs not to wait so long. */
    protected final Goods goldForTime(Duration time)
    {
        return Goods.gold(GoldPrices.ofTime(player().doc("dataConfig"), time.toSeconds()));
    }

    protected final long owned(int type)
    {
        return realm.stock.owned(type, 0);
    }

    protected final long gold()
    {
        return owned(Goods.GOLD);
    }

    /** The totals of wood, stone, iron, food and silver, for a reply. */
    protected final Doc resources()
    {
        return player().doc("resource").pick(Goods.RESOURCES.toArray(String[]::new));
    }

    /** The player's entry of an item, with "itemId", "count" and "uuid", also when he has none of it. */
    protected final Doc item(int id)
    {
        return realm.stock.item(id);
    }
}
