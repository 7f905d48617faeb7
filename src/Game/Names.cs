// What a scene hands to the next one, by the keys of SendParameter.
global using Arguments = System.Collections.Generic.Dictionary<string, object?>;
