using System;
using System.Collections.Generic;
using System.Globalization;

namespace Roded.Workshop;

/// <summary>A line of a console. If the same comes again right away, only its number grows.</summary>
public abstract class ConsoleTabEvent(string message)
{
    public string Message { get; set; } = message;

    public int Count { get; set; } = 1;

    public virtual bool IsSame(ConsoleTabEvent other) => other.Message == Message;
}

/// <summary>
/// Shows the latest entries of one source. They are also collected while the dashboard is closed, and from the start of the game on if
/// <see cref="SerializableTab"/> is told so.
/// </summary>
public abstract class ConsoleTab<TEvent, TLayout> : ContentTab where TEvent : ConsoleTabEvent where TLayout : ConsoleTabLayout, new()
{
    private const int UsualLimit = 200;

    private static int s_currentConsoleLimit = UsualLimit;
    private static bool s_isConsoleListening;

    // Works from the start of the game on.
    private bool _isToggled;

    /// <summary>The entries from the oldest on. They stay when the tab is closed.</summary>
    public static List<TEvent> ConsoleEvents { get; } = [];

    public static bool ConsoleIsListening => s_isConsoleListening;

    /// <summary>The one in sight, or null.</summary>
    protected static TLayout ConsoleLayout { get; private set; }

    public override void Load()
    {
        base.Load();
        _isToggled = GetPrewarmState();
        if (_isToggled || Dashboard.IsOpen)
        {
            ActivateConsoleListening();
        }
        else
        {
            DeactivateConsoleListening();
        }
    }

    public override void UnloadElements()
    {
        base.UnloadElements();
        ConsoleLayout = null;
    }

    public virtual void ActivateConsoleListening() => s_isConsoleListening = true;

    public virtual void DeactivateConsoleListening() => s_isConsoleListening = false;

    protected sealed override IContentElement CreateContent() => new TLayout();

    protected sealed override void ContentInstantiated(IContentElement content)
    {
        base.ContentInstantiated(content);
        ConsoleSetup((TLayout)content);
    }

    protected virtual void ConsoleSetup(TLayout layout)
    {
        ConsoleLayout = layout;
        (layout.Lines, layout.ReceivesInputOnLaunch, layout.ConsoleContentLimit) = (ConsoleEvents, _isToggled, s_currentConsoleLimit.ToString(CultureInfo.InvariantCulture));
        layout.Cleared += ConsoleEvents.Clear;
        layout.LimitEdited += SetLimit;
        layout.LaunchToggled += isOn => UpdatePrewarmState(_isToggled = isOn);
        if (!s_isConsoleListening)
        {
            ActivateConsoleListening();
        }
    }

    protected static void Add(TEvent entry)
    {
        if (ConsoleEvents is [.., { } last] && last.IsSame(entry))
        {
            last.Count++;
            return;
        }
        ConsoleEvents.Add(entry);
        Trim();
    }

    protected static void Forget()
    {
        ConsoleEvents.Clear();
        (ConsoleLayout, s_currentConsoleLimit, s_isConsoleListening) = (null, UsualLimit, false);
    }

    private static void SetLimit(string text)
    {
        if (int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var limit))
        {
            s_currentConsoleLimit = limit;
            Trim();
        }
    }

    private static void Trim() => ConsoleEvents.RemoveRange(0, Math.Clamp(ConsoleEvents.Count - s_currentConsoleLimit, 0, ConsoleEvents.Count));
}
