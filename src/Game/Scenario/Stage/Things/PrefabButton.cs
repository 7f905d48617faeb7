using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>An event of an object, which is triggered by a script or by one of the object's buttons.</summary>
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
