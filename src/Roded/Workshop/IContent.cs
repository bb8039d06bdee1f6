using System.Collections.Generic;

namespace Roded.Workshop;

/// <summary>Something the dashboard can show in a tab.</summary>
public interface IContent
{
    /// <summary>The name of the tab, on its button, in lists and in its save keys.</summary>
    string ContentName { get; }

    /// <summary>Listed among all tabs; others are only opened by name.</summary>
    bool DisplayInDashboard { get; }

    /// <summary>Its place in the row of open tabs; -1 if it isn't open.</summary>
    int TabIndex { get; set; }

    /// <summary>Reads the saved values: when the dashboard opens, and at the start of the game for tabs that are chosen for that.</summary>
    void Load();

    /// <summary>Called when the tab is shown. The elements that it adds to the parent are drawn in each frame.</summary>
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

    /// <summary>Called in each frame while the tab is shown, inside the dashboard's window.</summary>
    void Draw();
}
