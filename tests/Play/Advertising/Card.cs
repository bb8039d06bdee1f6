using System;
using Engine.Device;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.AgeGates;
using Roded.Flow;

namespace Play.Advertising;

/// <summary>Tells of another game. The way there is for grown-ups.</summary>
public sealed class Card : SceneComponent
{
    [Authored]
    private Button? _close, _backdrop, _more;

    [Authored]
    private SceneObject? _page;

    private Action? _backKey;

    public event Action? Closed;

    public static int TimesLeft { get; private set; }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        _close!.Clicked += Close;
        _backdrop!.Clicked += Close;
        _more!.Clicked += Leave;
        TakeBackKey();
    }

    protected internal override void OnDestroyed()
    {
        GiveBackKey();
        base.OnDestroyed();
    }

    private void Close() => Closed?.Invoke();

    private void Leave()
    {
        // The gate lies below.
        _page!.SetActive(false);
        GiveBackKey();
        var gate = new AgeGateBuilder();
        gate.Succeeded += static () =>
        {
            TimesLeft++;
            Links.Open("https://example.org/");
        };
        gate.Closed += _ =>
        {
            if (Alive(_page))
            {
                _page!.SetActive(true);
                TakeBackKey();
            }
        };
        gate.ShowAgeGate();
    }

    private void TakeBackKey()
    {
        _backKey = FlowManager.Instance!.BackButtonReleasedAction();
        FlowManager.Instance.ClearBackButtonAction();
        FlowManager.Instance.BackButtonReleased += Close;
    }

    private void GiveBackKey()
    {
        if (FlowManager.Existing is { } flow)
        {
            flow.BackButtonReleased -= Close;
            flow.BackButtonReleased += _backKey;
        }
        _backKey = null;
    }
}
