using System;
using Engine.Device;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.AgeGates;

namespace Play.Advertising;

/// <summary>Tells of another game. The way there is for grown-ups.</summary>
public sealed class Card : SceneComponent
{
    [Authored]
    private Button? _close, _backdrop, _more;

    [Authored]
    private SceneObject? _page;

    public event Action? Closed;

    public static int TimesLeft { get; private set; }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        _close!.Clicked += () => Closed?.Invoke();
        _backdrop!.Clicked += () => Closed?.Invoke();
        _more!.Clicked += Leave;
    }

    private void Leave()
    {
        // The gate lies below.
        _page!.SetActive(false);
        var gate = new AgeGateBuilder();
        gate.Succeeded += static () =>
        {
            TimesLeft++;
            Links.Open("https://example.org/");
        };
        gate.Closed += _ => IfAlive(_page)?.SetActive(true);
        gate.ShowAgeGate();
    }
}
