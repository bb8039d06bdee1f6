namespace Roded.Gameplay.Tracks.Navigation.AutoPilot;

/// <summary>From which side somebody came.</summary>
public enum AutoPilotGateName
{
    None = 0,
    Gate1 = 1,
    Gate2 = 2,
}
