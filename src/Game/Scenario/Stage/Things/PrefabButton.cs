using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>One event of a thing. A script calls it by its name, or a button of the thing does.</summary>
public sealed class PrefabButton : Component
{
    [Authored] readonly PrefabButtonAction actionType = default;
    [Authored] readonly string animationName = "", animationParameter = "", registerVariable = "", registerValue = "";
    [Authored] readonly int animationLayer = 0, animationParameterInt = 0;
    [Authored] readonly float animationParameterFloat = 0;
    [Authored] readonly bool animationParameterBool = false;

    public void Click()
    {
        var thing = Node.Above<PrefabScript>();
        switch (actionType)
        {
            case PrefabButtonAction.Animation:
                thing?.Play(animationName, animationLayer);
                break;
            case PrefabButtonAction.AnimationTrigger:
                thing?.Trigger(animationParameter);
                break;
            case PrefabButtonAction.AnimationInt:
                thing?.Int(animationParameter, animationParameterInt);
                break;
            case PrefabButtonAction.AnimationFloat:
                thing?.Float(animationParameter, animationParameterFloat);
                break;
            case PrefabButtonAction.AnimationBool:
                thing?.Bool(animationParameter, animationParameterBool);
                break;
            case PrefabButtonAction.Variable:
                ADVCmds.Reference?.FlashVariable.Add(registerVariable, registerValue);
                break;
        }
    }
}

public enum PrefabButtonAction { None, Animation, AnimationTrigger, AnimationInt, AnimationFloat, AnimationBool, Variable }
