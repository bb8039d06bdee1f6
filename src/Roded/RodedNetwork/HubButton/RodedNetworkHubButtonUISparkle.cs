/*
 * Raises a brightness value on the button's material frame by frame and asks for the next icon
 * when it is bright enough to cover the change. StartEffect resets the state, OnFrame advances it,
 * and Shine keeps the value and writes it to the material.
 */
using System;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.RodedNetwork.HubButton;

/// <summary>The icon grows brighter and brighter, and out of the sparkle comes the next one.</summary>
public class RodedNetworkHubButtonUISparkle : RodedNetworkHubButtonUIEffect
{
    private const string FlashAmount = "_FlashAmount";
    private const float Brightest = 0.7f;

    /// <summary>At this brightness the change of the icon can't be seen.</summary>
    private const float BrightEnough = 0.6f;

    [Authored]
    private Renderer m_Renderer;

    [Authored]
    private ParticleEmitter m_SparkleParticleSystem;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_ShiningTime = 0.5f;

    private float _currentTime;
    private float _shineLerp;
    private bool _isShining;

    /// <summary>Flashes. This button's own, as others use the same one.</summary>
    protected virtual Material RendererMaterial
    {
        get => m_Renderer.Material;
        set => m_Renderer.Material = value;
    }

    public override void StartEffect()
    {
        (_currentTime, _shineLerp, _isShining) = (0, 0, true);
        IfAlive(m_SparkleParticleSystem)?.Play();
    }

    public override void PlaySlideEffect() => IfAlive(m_SparkleParticleSystem)?.Play();

    /// <summary>
    /// Stops at once and goes dark whatever stopAnimation says.
    /// </summary>
    public override void StopEffect(bool stopAnimation)
    {
        _isShining = false;
        Shine(0);
    }

    protected override void OnFrame()
    {
        if (!_isShining)
        {
            return;
        }
        // Tested before the time is added, so the brightest step lasts for a frame before it goes
        // dark.
        if (_currentTime > m_ShiningTime)
        {
            _isShining = false;
            Shine(0);
            return;
        }
        _currentTime += RodedNetworkHubButtonManager.Instance.UseUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;
        var before = _shineLerp;
        Shine(Brightest * Math.Min(1, _currentTime / m_ShiningTime));
        // With 0.5 seconds, 0.42 gives 0.588 and 0.44 gives 0.616, so the icon changes there.
        // Comparing both values makes this happen once a run, even if a long frame jumps to the
        // end.
        if (before < BrightEnough && _shineLerp >= BrightEnough)
        {
            ChangeIcon();
        }
    }

    private void Shine(float amount)
    {
        _shineLerp = amount;
        RendererMaterial.SetFloat(FlashAmount, amount);
    }
}
