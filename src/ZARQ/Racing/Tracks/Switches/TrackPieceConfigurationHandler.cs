using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>Opens and closes the ways of a piece of track with buttons. Nobody turns into a closed one, so they steer at junctions.</summary>
public class TrackPieceConfigurationHandler : SceneComponent
{
    public List<TrackHandlerLinker> Links = [];

    public void SetVisible(bool isVisible)
    {
        foreach (var link in Links)
        {
            IfAlive(link.Button)?.SceneObject.SetActive(isVisible);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var link in Links)
        {
            if (Alive(link.Button) && Alive(link.Path))
            {
                link.Button.SetButtonState(link.Path.IsPathActive);
                link.Button.OnButtonTaped = OnTrackButtonPressed;
            }
        }
    }

    protected virtual void OnTrackButtonPressed(TrackHandlerButton sender)
    {
        if (Links.Find(link => link.Button == sender) is { } pressed && Alive(pressed.Path))
        {
            pressed.Path.IsPathActive = !pressed.Path.IsPathActive;
            sender.SetButtonState(pressed.Path.IsPathActive);
        }
    }
}
