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

    void Save();

    /// <summary>It comes into sight.</summary>
    void LoadElements();

    /// <summary>Once a frame while it is in sight, inside the dashboard's window.</summary>
    void Draw();

    void UnloadElements();
}

/// <summary>A piece of a tab that is described once and keeps its own state.</summary>
public interface IContentElement
{
    void Draw();
}
