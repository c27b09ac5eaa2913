package server;

import java.lang.reflect.Modifier;
import java.net.URISyntaxException;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.HashMap;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.PriorityQueue;
import java.util.TreeMap;
import java.util.function.Consumer;
import java.util.function.Function;
import java.util.function.IntToDoubleFunction;

/** One player, with the features that answer him and what they have planned. Used under the lock of the state. */
final class Realm
{
    private record Timer(long time, long order, Runnable work)
    {
    }

    /** A member of the player's document, by its path, and the push that tells the game when it has changed. */
    record Figure(String path, String push)
    {
        String name()
        {
            return path.substring(path.lastIndexOf('.') + 1);
        }

        Object in(Doc player)
        {
            Object value = player;
            for (String step : path.split("\\."))
            {
                value = value instanceof Doc doc ? doc.get(step) : null;
            }
            return value;
        }
    }

    private static final List<Class<? extends Feature>> FEATURES = findFeatures();

    final ServerState state;
    final Stock stock = new Stock(this);
    final List<Runnable> setUps = new ArrayList<>();
    final List<Consumer<Doc>> logInHooks = new ArrayList<>();
    final List<Consumer<String>> arrivals = new ArrayList<>();
    final Map<String, List<Runnable>> notes = new HashMap<>(); // by command
    final List<Runnable> watchers = new ArrayList<>();
    final List<Runnable> mornings = new ArrayList<>();
    final List<Runnable> memberships = new ArrayList<>();
    final Map<String, Consumer<Doc>> happenings = new TreeMap<>();
    final List<Runnable> leisures = new ArrayList<>();
    final List<Figure> figures = new ArrayList<>();
    final List<IntToDoubleFunction> effects = new ArrayList<>();
    final Map<String, Function<Feature.WebRequest, Object>> pages = new LinkedHashMap<>();

    private final Map<Class<?>, Feature> features = new LinkedHashMap<>();
    private final Map<String, Function<Doc, Doc>> handlers = new HashMap<>();
    private final Doc replies;
    private final PriorityQueue<Timer> timers =
        new PriorityQueue<>(Comparator.comparingLong(Timer::time).thenComparingLong(Timer::order));
    private Timer running;
    private Doc player;
    private final Map<Figure, String> told = new HashMap<>();
    private boolean hasHandled; // since the watchers last looked
    private long timerCount;
    private long uuidCount;

    Realm(ServerState state)
    {
        this.state = state;
        replies = DataFiles.readAll(state.getFolder().resolve("replies"));
        FEATURES.forEach(type -> guarded(type.getName(), () -> features.put(type, create(type))));
        features.values().forEach(feature -> guarded(feature.getClass().getName(), feature::register));
    }

    // Features

    private static List<Class<? extends Feature>> findFeatures()
    {
        List<Class<? extends Feature>> found = new ArrayList<>();
        try
        {
            Path classes = Path.of(Realm.class.getProtectionDomain().getCodeSource().getLocation().toURI());
            for (Path file : DataFiles.list(classes.resolve("server/handlers"), ".class"))
            {
                Class<?> type = Class.forName("server.handlers." + file.getFileName().toString().replace(".class", ""));
                if (Feature.class.isAssignableFrom(type) && !Modifier.isAbstract(type.getModifiers()))
                {
                    found.add(type.asSubclass(Feature.class));
                }
            }
        }
        catch (URISyntaxException | ClassNotFoundException error)
        {
            DataFiles.complain("the handlers can't be found: " + error);
        }
        return found;
    }

    private Feature create(Class<? extends Feature> type)
    {
        try
        {
            Feature feature = type.getConstructor().newInstance();
            feature.realm = this;
            return feature;
        }
        catch (ReflectiveOperationException error)
        {
            throw new IllegalStateException("a handler is a public class without a constructor", error);
        }
    }

    <Kind extends Feature> Kind feature(Class<Kind> type)
    {
        return type.cast(features.get(type));
    }

    void addHandler(String key, Function<Doc, Doc> handler, Feature owner)
    {
        if (handlers.putIfAbsent(key, handler) != null)
        {
            DataFiles.complain("\"" + key + "\" of " + owner.getClass().getName() + " is left out: it has a handler");
        }
    }

    /** One feature's fault leaves the others at work. */
    private static void guarded(String what, Runnable work)
    {
        try
        {
            work.run();
        }
        catch (RuntimeException error)
        {
            report(what, error);
        }
    }

    private static void report(String what, RuntimeException error)
    {
        System.err.println("game server: " + what + " has failed");
        error.printStackTrace();
    }

    // The player

    /** He begins when he is first needed: the times in "init" count from then. */
    Doc player()
    {
        if (player == null)
        {
            player = state.readNewPlayer();
            setUps.forEach(setUp -> guarded("the set-up of a new player", setUp));
            figures.forEach(figure -> told.put(figure, String.valueOf(figure.in(player))));
        }
        return player;
    }

    /** Who hasn't begun yet does so with the log-in data. */
    void arrive(String zone)
    {
        if (player != null)
        {
            arrivals.forEach(note -> guarded("an arrival", () -> note.accept(zone)));
            hasHandled = true;
        }
    }

    Doc logInData()
    {
        Doc data = player().copy();
        logInHooks.forEach(hook -> guarded("a part of the log-in data", () -> hook.accept(data)));
        return data;
    }

    void call(List<Runnable> listeners)
    {
        listeners.forEach(listener -> guarded("a listener", listener));
    }

    /** Others look for something to do, once there is a player. */
    void beAtLeisure()
    {
        if (player != null)
        {
            call(leisures);
        }
    }

    private void tellFigures()
    {
        Map<String, Doc> pushes = new LinkedHashMap<>();
        for (Figure figure : figures)
        {
            Object value = figure.in(player());
            if (!String.valueOf(value).equals(told.put(figure, String.valueOf(value))))
            {
                pushes.computeIfAbsent(figure.push, push -> new Doc()).put(figure.name(), value);
            }
        }
        pushes.forEach(state::push);
    }

    String newUuid(String kind)
    {
        return kind + "-" + ++uuidCount;
    }

    // Answering

    /** The template for the server's mode, else the handler, else the plain template. Null is no answer. */
    Object answer(String key, Doc params, int count)
    {
        String special = key + "@" + state.getMode();
        if (replies.has(special))
        {
            return state.fill(replies.get(special), params, count);
        }
        if (state.getMode().equals("refusing") && !key.startsWith("login"))
        {
            return new Refusal(Refusal.IMPOSSIBLE).reply();
        }
        if (handlers.containsKey(key))
        {
            return handle(key, params);
        }
        if (replies.has(key))
        {
            return state.fill(replies.get(key), params, count);
        }
        DataFiles.complain("\"" + key + "\" is refused: no handler and no file of replies has it");
        return new Refusal(Refusal.IMPOSSIBLE).reply();
    }

    private Doc handle(String key, Doc params)
    {
        try
        {
            player();
            Doc reply = handlers.get(key).apply(params.copy());
            notes.getOrDefault(key, List.of()).forEach(note -> guarded("a note of \"" + key + "\"", note));
            hasHandled = true;
            return reply == null ? null : reply.copy();
        }
        catch (Refusal refusal)
        {
            return refusal.reply();
        }
        catch (RuntimeException error)
        {
            report("\"" + key + "\"", error);
            return new Refusal(Refusal.IMPOSSIBLE).reply();
        }
    }

    /** What others do. Gives the error code of a refusal, or "". */
    String happen(String name, Doc params)
    {
        try
        {
            player();
            if (!happenings.containsKey(name))
            {
                return "nothing is called so: " + name;
            }
            happenings.get(name).accept(params);
            hasHandled = true;
            return "";
        }
        catch (Refusal refusal)
        {
            return refusal.getMessage();
        }
        catch (RuntimeException error)
        {
            report("\"" + name + "\"", error);
            return Refusal.IMPOSSIBLE;
        }
    }

    /** Null when no feature makes it. */
    Object page(Feature.WebRequest request)
    {
        for (var page : pages.entrySet())
        {
            Object made = request.path().startsWith(page.getKey()) ? page.getValue().apply(request) : null;
            if (made != null)
            {
                return made instanceof Doc doc ? Json.write(doc) : made;
            }
        }
        return null;
    }

    // Time

    /** Work that is overdue runs at the time it was planned for, so that what it plans in turn is not late. */
    long now()
    {
        return running == null ? state.now() : running.time;
    }

    void schedule(long time, Runnable work)
    {
        timers.add(new Timer(Math.max(time, now()), ++timerCount, work));
    }

    /** Whether any was due, or the watchers had to look. */
    boolean runTimers()
    {
        boolean ran = false;
        while (!timers.isEmpty() && timers.peek().time <= state.now())
        {
            running = timers.poll();
            guarded("planned work", running.work);
            ran = true;
        }
        running = null;
        ran |= hasHandled;
        hasHandled = false;
        if (ran)
        {
            watchers.forEach(look -> guarded("a look at the player", look));
            tellFigures();
        }
        return ran;
    }
}
