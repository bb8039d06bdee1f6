using System.Collections.Generic;
using Engine.Drawing;
using Roded.Sprites;

namespace ZARQ.WorldObjects;

/// <summary>Gives things the colours of the pup that plays. There are no such things yet.</summary>
public class WorldObjectRecolorByCharacterDefinitionBehaviour : WorldObjectBehavior
{
    public void CreateRecolorable(List<RodedSprite> sprites, List<Renderer> renderers, List<ParticleEmitter> particleSystems, bool useDragonFXColor)
    {
    }
}
