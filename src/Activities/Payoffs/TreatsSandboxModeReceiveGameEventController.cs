using ZARQ.Utilities;
using static ZARQ.Utilities.SandboxModeGameEvent;

namespace ZARQ.WorldObjects;

/// <summary>Hides a group of treats as long as the town is a race track or a shooting range.</summary>
public sealed class TreatsSandboxModeReceiveGameEventController : WorldObjectBaseController
{
    // The present mode of the town, so that treats that are placed during a race begin hidden.
    private static SandboxMode s_cachedSandboxMode = SandboxMode.Sandbox;
    private static int s_count;

    private SandboxMode _mode = SandboxMode.Sandbox;

    // Whether they are there in the town as it usually is.
    private bool _cachedStatus = true;
    private bool _updateCachedStatusOnToggle;

    // Hidden by this controller, and so no news for it.
    private bool _isHiding;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        s_count++;
        _mode = s_cachedSandboxMode;
        _cachedStatus = worldObject.SceneObject.ActiveSelf;
        if (s_cachedSandboxMode != SandboxMode.Sandbox)
        {
            Leave(SandboxMode.Sandbox, s_cachedSandboxMode);
        }
        Hear<SandboxModeGameEvent>(OnModeChanged);
    }

    public override void Dispose()
    {
        if (--s_count == 0)
        {
            // A race that was left with its world is over.
            s_cachedSandboxMode = SandboxMode.Sandbox;
        }
        base.Dispose();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Notice(true);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Notice(false);
    }

    private void Notice(bool isActive)
    {
        if (_updateCachedStatusOnToggle && !_isHiding)
        {
            _cachedStatus = isActive;
        }
    }

    private void OnModeChanged(SandboxModeGameEvent change)
    {
        if (!Alive(_worldObject))
        {
            return;
        }
        var before = _mode;
        s_cachedSandboxMode = _mode = change.NewSandboxMode;
        if (change.NewSandboxMode != SandboxMode.Sandbox)
        {
            Leave(before, change.NewSandboxMode);
            return;
        }
        _updateCachedStatusOnToggle = false;
        if (_worldObject.SceneObject.ActiveSelf != _cachedStatus)
        {
            _worldObject.SceneObject.SetActive(_cachedStatus);
        }
    }

    // From one such mode into the next there is nothing new to remember: they are hidden already.
    private void Leave(SandboxMode before, SandboxMode mode)
    {
        if (mode == SandboxMode.None)
        {
            return;
        }
        if (before is SandboxMode.Sandbox or SandboxMode.None)
        {
            _cachedStatus = _worldObject.SceneObject.ActiveSelf;
        }
        _updateCachedStatusOnToggle = mode == SandboxMode.SandboxActivity;
        if (mode is SandboxMode.Racing or SandboxMode.RailShooter)
        {
            _isHiding = true;
            _worldObject.SceneObject.SetActive(false);
            _isHiding = false;
        }
    }
}
