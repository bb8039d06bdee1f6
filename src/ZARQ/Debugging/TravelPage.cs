using System.Linq;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Flow;
using ZARQ.GameScene;
using ZARQ.Services;

namespace ZARQ.Debugging;

/// <summary>Tells developers where they are, and takes them to any other place.</summary>
public sealed class TravelPage : DeveloperPage
{
    private const float Width = 150;
    private const float Height = 26;

    private readonly SandboxTeleportData _journey = new();
    private bool _isOpen;

    protected override void OnGui()
    {
        if (FlowManager.Existing?.CurrentView is not SandboxSceneView || !SandboxSceneView.DisplayDebugButtons
            || Locator.Get<SandboxAreaService>() is not { } areas || Locator.Get<SandboxTeleportService>() is not { } travel)
        {
            return;
        }
        var bottom = Engine.Device.Window.Height - Height;
        _isOpen ^= Gui.Button(new Rect(0, bottom, Width, Height), areas.CurrentLocation.ToString());
        var locations = _isOpen ? areas.AreaBoundsList.Select(static area => area.LocationID).ToList() : [];
        for (var i = 0; i < locations.Count; i++)
        {
            if (Gui.Button(new Rect(0, bottom - (i + 1) * Height, Width, Height), locations[i].ToString()))
            {
                _isOpen = false;
                _journey.SourceObject = this;
                _journey.SetDestination(locations[i], Entity.eEntityDataType.EntityData, SandboxTeleportData.GetCharacterSpawnAnchorIDForLocation(locations[i]));
                travel.Teleport(_journey);
            }
        }
    }
}
