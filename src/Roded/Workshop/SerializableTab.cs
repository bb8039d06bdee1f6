using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Device;
using Roded.Saving;

namespace Roded.Workshop;

/// <summary>Remembers where a tab stands, and whether it is to work from the start on.</summary>
public abstract class SerializableTab : IContent
{
    /// <summary>The save key for the names of the tabs that load with the game, with commas between them.</summary>
    public const string PrewarmSaveKey = "TabsToPrewarm";

    private bool _isDirty;
    private int _tabIndex = -1;

    public abstract string ContentName { get; }

    public virtual bool DisplayInDashboard => true;

    public int TabIndex
    {
        get => _tabIndex;
        set => (_tabIndex, _isDirty) = (value, true);
    }

    private string TabIndexSaveKey => Dashboard.TabIndexPrefix + ContentName;

    private static IEnumerable<string> Prewarmed => Preferences.GetText(PrewarmSaveKey).Split(',', StringSplitOptions.RemoveEmptyEntries);

    public virtual void Load()
    {
        // The tab loads whenever it is shown: changes that aren't saved yet must stay.
        if (!_isDirty && SaveManager.Existing is { } saves)
        {
            _tabIndex = saves.Load(TabIndexSaveKey, -1);
        }
    }

    public virtual void Save()
    {
        if (_isDirty && SaveManager.Existing is { } saves)
        {
            saves.Save(TabIndexSaveKey, _tabIndex, allowICloud: true);
            _isDirty = false;
        }
    }

    public abstract void LoadElements(ContentParent parent);

    public abstract void UnloadElements();

    public bool GetPrewarmState() => Prewarmed.Contains(ContentName);

    public void UpdatePrewarmState(bool enablePrewarm)
    {
        var others = Prewarmed.Where(name => name != ContentName);
        var names = string.Join(',', enablePrewarm ? GetPrewarmState() ? Prewarmed : others.Append(ContentName) : others);
        if (names.Length > 0)
        {
            Preferences.SetText(PrewarmSaveKey, names);
        }
        else
        {
            Preferences.Delete(PrewarmSaveKey);
        }
        Preferences.Save();
    }
}
