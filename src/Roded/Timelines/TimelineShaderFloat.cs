/*
 * Keeps a material's property equal to an animated number. The base class gives the renderers
 * their common material at the chosen moment, and ChooseMaterial says where it comes from. Until
 * there is a material, OnFrame does nothing.
 */
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When the renderers get their common material; stored by these numbers.</summary>
public enum TimelineFloatInitializationLocation
{
    AtCreation = 0,
    AtStart = 1,
    /// <summary>
    /// No hook answers to this one; InitializeRenderers has to be called from outside.
    /// </summary>
    Manual = 2,
}

/// <summary>Shows a number that a timeline moves in a property of a shader.</summary>
public sealed class TimelineShaderFloat : TimelineMaterialUser
{
    [Authored]
    private float _value;

    [Authored]
    private TimelineFloatInitializationLocation _initilizationMode;

    [Authored]
    private bool _useSharedMaterial = true;

    private bool _isInitialized;

    public override void InitializeRenderers()
    {
        // Stored renderers are set up only once; AddRenderer still takes further ones later.
        if (!_isInitialized)
        {
            _isInitialized = true;
            base.InitializeRenderers();
        }
    }

    private protected override Material ChooseMaterial(Renderer renderer) => _useSharedMaterial ? base.ChooseMaterial(renderer) : IfAlive(renderer.Material);

    protected override void OnCreated() => InitializeAt(TimelineFloatInitializationLocation.AtCreation);

    protected override void OnFirstFrame() => InitializeAt(TimelineFloatInitializationLocation.AtStart);

    protected override void OnFrame()
    {
        // Compares with the material itself, so a value that something else has written there is
        // replaced as well.
        if (Alive(_material) && _material.GetFloat(_shaderProperty) != _value)
        {
            _material.SetFloat(_shaderProperty, _value);
        }
    }

    private void InitializeAt(TimelineFloatInitializationLocation moment)
    {
        if (_initilizationMode == moment)
        {
            InitializeRenderers();
        }
    }
}
