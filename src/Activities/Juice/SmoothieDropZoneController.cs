using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Where a pup brings fruit for the mixer.</summary>
public class SmoothieDropZoneController : WorldObjectBaseController
{
    [Authored, Needed]
    private SmoothieMixerController m_SmoothieMixerController;

    public SmoothieMixerController SmoothieMixerController => m_SmoothieMixerController;
}
