using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The place to which pups bring fruit for the mixer.</summary>
public class SmoothieDropZoneController : WorldObjectBaseController
{
    [Authored, Needed]
    private SmoothieMixerController m_SmoothieMixerController;

    public SmoothieMixerController SmoothieMixerController => m_SmoothieMixerController;
}
