using System.Collections.Generic;
using Engine;
using Engine.Numbers;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>A line of a console. What comes again right away only counts up.</summary>
public sealed record ConsoleTabEvent(LogType LogType, string Message, string Details)
{
    public int Count { get; set; } = 1;

    public bool IsOpen { get; set; }
}

/// <summary>
/// The latest entries of one source. They are kept while the dashboard is closed; who asks for it has those of the start as well.
/// </summary>
public abstract class ConsoleTab : SerializableTab
{
    private const int UsualLimit = 200;

    private static readonly Dictionary<string, Store> s_stores = [];

    private Vector2 _scroll = new(0, float.PositiveInfinity);
    private string _limit;

    private sealed class Store
    {
        public List<ConsoleTabEvent> Events { get; } = [];

        public int Limit { get; set; } = UsualLimit;
    }

    public IReadOnlyList<ConsoleTabEvent> ConsoleEvents => Own.Events;

    /// <summary>Every trace stands under its entry.</summary>
    protected bool HasDetails { get; private set; }

    private Store Own
    {
        get
        {
            if (!s_stores.TryGetValue(ContentName, out var store))
            {
                s_stores[ContentName] = store = new Store();
            }
            return store;
        }
    }

    public override void Load()
    {
        base.Load();
        Listen(GetPrewarmState() || Dashboard.IsOpen);
    }

    public override void LoadElements()
    {
        _limit = Own.Limit.ToString();
        Listen(true);
    }

    public override void Draw()
    {
        Gui.BeginRow();
        if (Gui.Button("Clear"))
        {
            Own.Events.Clear();
        }
        HasDetails = Gui.Toggle(HasDetails, "Traces");
        var fromStart = GetPrewarmState();
        if (Gui.Toggle(fromStart, "From the start on") != fromStart)
        {
            UpdatePrewarmState(!fromStart);
        }
        Gui.Label("Lines kept");
        _limit = Gui.Field(_limit, "200", 70);
        if (int.TryParse(_limit, out var limit) && limit != Own.Limit)
        {
            Own.Limit = limit;
            Trim();
        }
        DrawFilters();
        Gui.EndRow();
        _scroll = Gui.BeginScroll(_scroll);
        foreach (var entry in Own.Events)
        {
            if (IsShown(entry))
            {
                DrawEntry(entry);
            }
        }
        Gui.EndScroll();
    }

    /// <summary>Begins or ends to take entries; called with the same answer again and again.</summary>
    protected abstract void Listen(bool isListening);

    protected virtual void DrawFilters()
    {
    }

    protected virtual bool IsShown(ConsoleTabEvent entry) => true;

    protected void Add(LogType type, string message, string details)
    {
        var events = Own.Events;
        if (events is [.., { } last] && last.LogType == type && last.Message == message && last.Details == details)
        {
            last.Count++;
            return;
        }
        events.Add(new ConsoleTabEvent(type, message, details));
        Trim();
    }

    internal static void Forget() => s_stores.Clear();

    private void DrawEntry(ConsoleTabEvent entry)
    {
        var isOpen = (entry.IsOpen || HasDetails) && !string.IsNullOrEmpty(entry.Details);
        var text = $"{(entry.Count > 1 ? $"({entry.Count}) " : "")}{entry.Message}{(isOpen ? "\n" + entry.Details : "")}";
        if (Gui.Button(text, Gui.Skin.Label with { TextColor = ColorOf(entry.LogType), WrapsWords = true, FontSize = 13 }))
        {
            entry.IsOpen = !entry.IsOpen;
        }
    }

    private static Color ColorOf(LogType type) => type switch
    {
        LogType.Error or LogType.Exception => new Color(1, 0.45f, 0.4f),
        LogType.Warning => Color.Yellow,
        _ => Color.White,
    };

    private void Trim()
    {
        var events = Own.Events;
        events.RemoveRange(0, System.Math.Clamp(events.Count - Own.Limit, 0, events.Count));
    }
}
