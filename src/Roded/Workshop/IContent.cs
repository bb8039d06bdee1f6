using System.Collections.Generic;

namespace Roded.Workshop;

/// <summary>Something the dashboard can show in a tab.</summary>
public interface IContent
{
    /// <summary>What the tab is called, everywhere: on its button, in lists and under its keys.</summary>
    string ContentName { get; }

    /// <summary>Listed among all tabs; others are only opened by name.</summary>
    bool DisplayInDashboard { get; }

    /// <summary>Its place in the row of opened tabs; -1 when it isn't among them.</summary>
    int TabIndex { get; set; }

    /// <summary>Takes up what is saved: whenever the dashboard opens, and at the start for those that are wanted then.</summary>
    void Load();

    /// <summary>It comes into sight: whatever it puts into the parent is drawn in each frame.</summary>
    void LoadElements(ContentParent parent);

    void Save();

    void UnloadElements();
}

public enum ScrollContentType
{
    None = 0,

    /// <summary>Scrolls, and looks as the tab draws it.</summary>
    Simple = 1,

    /// <summary>The window keeps its elements apart from each other.</summary>
    VerticalLayoutGroup = 2,
}

/// <summary>A tab that may be longer than the window. Others arrange themselves in the room that there is.</summary>
public interface IScrollableContent
{
    ScrollContentType ScrollContentType { get; }
}

/// <summary>A tab that is made of elements.</summary>
public interface IAutoLayoutContent
{
    IReadOnlyList<IContentElement> Elements { get; }
}

/// <summary>A piece of a tab that is described once and keeps its own state.</summary>
public interface IContentElement
{
    void LoadElement(ContentParent parent);

    void UnloadElement();

    /// <summary>Once a frame while it is in sight, inside the dashboard's window.</summary>
    void Draw();
}
