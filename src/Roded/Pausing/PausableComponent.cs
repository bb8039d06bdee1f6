using System;

namespace Roded.Pausing;

/// <summary>Lets its owner take part in the game's pause, from here until <see cref="Unregister"/>.</summary>
public sealed class PausableComponent
{
    public PausableComponent(object owner) : this(owner, "")
    {
    }

    public PausableComponent(object aOwner, string aIdentifier)
    {
        PausableObj = aOwner as IPausable
            ?? throw new ArgumentException($"{aOwner} must implement {nameof(IPausable)} to use a {nameof(PausableComponent)}.", nameof(aOwner));
        Identifier = aIdentifier;
        PauseManager.Instance.RegisterListener(this);
    }

    public IPausable PausableObj { get; private set; }

    /// <summary>The owner was told to pause and not yet to go on.</summary>
    public bool IsPaused { get; private set; }

    public string Identifier { get; }

    public string GetIdentifier() => Identifier;

    public void Unregister()
    {
        PauseManager.Existing?.UnregisterListener(this);
        PausableObj = null;
    }

    public void PauseBegin()
    {
        PausableObj.OnPause();
        IsPaused = true;
    }

    public void PauseEnd()
    {
        PausableObj.OnResume();
        IsPaused = false;
    }

    public override string ToString() => PausableObj?.ToString() ?? "";
}
