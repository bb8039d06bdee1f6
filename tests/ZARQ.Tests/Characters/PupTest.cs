using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Tests.Characters;

/// <summary>Makes pups of the parts that a test needs, and a service that knows which one is played.</summary>
public abstract class PupTest : GameTest
{
    protected PupTest()
    {
        Write("Groups.asset.json", """{ "type": "CharacterGroupCollection" }""");
        Write("Places.asset.json", """{ "type": "CharacterWorldStateCollection" }""");
        Write("Characters.template.json", """{ "components": [{ "type": "CharacterService", "m_CharacterGroupCollection": "Groups", "m_DefaultWorldStateCollection": "Places" }] }""");
        Characters = Instantiate(Resources.Load<SceneObject>("Characters")).GetComponent<CharacterService>();
        Locator.Set(Characters);
        Characters.Initialize();
    }

    protected CharacterService Characters { get; }

    /// <summary>The first one made is played.</summary>
    /// <param name="parts">Components as content writes them.</param>
    /// <param name="children">Objects below it.</param>
    protected Character MakePup(string parts, string children = "", CharacterName name = CharacterName.DORVO, CharacterID form = CharacterID.DorvoInVehicle)
    {
        Write($"{form}Definition.asset.json", $$"""{ "type": "CharacterDefinition", "m_CharacterName": "{{name}}", "m_CharacterID": "{{form}}" }""");
        Write($"{form}.template.json", $$"""
            {
              "components": [
                { "type": "Character", "m_CharacterDefinition": "{{form}}Definition", "m_CharacterContext": ".", "m_CharacterBehaviourHandler": "." },
                { "type": "CharacterContext", "m_InitialState": "States#CharacterIdleState" },
                "CharacterBehaviourHandler",
                {{parts}}
              ],
              "children": [
                {
                  "name": "States",
                  "components": [
                    { "type": "CharacterIdleState", "m_CharacterStateID": "IDLE" },
                    { "type": "CharacterMovingState", "m_CharacterStateID": "MOVING", "m_NextState": "States#CharacterIdleState" },
                    { "type": "CharacterDeactivatedState", "m_CharacterStateID": "DEACTIVATED" },
                    { "type": "CharacterMoveByOtherState", "m_CharacterStateID": "MOVE_BY_OTHER" }
                  ]
                }{{(children.Length > 0 ? "," : "")}}
                {{children}}
              ]
            }
            """);
        var pup = Instantiate(Resources.Load<SceneObject>(form.ToString())).GetComponent<Character>();
        pup.Initialize(isActive: true, forceSetState: false);
        if (!Alive(Characters.CurrentCharacter))
        {
            Characters.SetAsCurrentCharacter(pup);
        }
        return pup;
    }

    /// <summary>Lets the pups have their turns, as the service does it.</summary>
    protected static void Turns(int count, params IReadOnlyList<Character> pups)
    {
        for (var i = 0; i < count; i++)
        {
            foreach (var pup in pups)
            {
                pup.UpdateCharacter(1 / 60f);
            }
            foreach (var pup in pups)
            {
                pup.LateUpdateCharacter(1 / 60f);
            }
        }
    }
}
