// What all passes of figures and stages share: colours that the game sets, and fog.
// A processor that draws takes both ways of every "if" and fetches each uniform anew for every few pixels. So what is not
// needed is switched off, and what can be is worked out at the vertices.
#switch FAST _PrefersSpeed

uniform vec4 _DiffuseRemapColor = vec4(1);
uniform vec4 _SpecularRemapColor = vec4(1);
uniform vec4 _EmissionRemapColor = vec4(1);

uniform vec4 _Veil = vec4(1);                       // dims all but the figures

uniform float _FogRate = 0;
uniform vec4 _AtmosphereScatteringFogColorDirect = vec4(1);
uniform vec4 _AtmosphereScatteringFogColorScattered = vec4(1);
uniform float _AtmosphereScatteringFogStartDepth = 1;
uniform float _AtmosphereScatteringFogEndDepth = 20;
uniform float _AtmosphereScatteringFogScatterBorderOffset = 1;
uniform float _AtmosphereScatteringFogScatterBorderWidth = 1;

// 0 in the lower fog, 1 in the upper.
float fogHeight(vec3 place) {
    return clamp((place.y - _AtmosphereScatteringFogScatterBorderOffset) / _AtmosphereScatteringFogScatterBorderWidth + 0.5, 0.0, 1.0);
}

// The colour of the fog before a place, and how much it covers.
vec4 fogAt(vec3 place) {
#ifdef _SKELLAN_FOG
    float beyond = distance(place, _CameraPosition.xyz) - _AtmosphereScatteringFogStartDepth;
    float amount = clamp(beyond / (_AtmosphereScatteringFogEndDepth - _AtmosphereScatteringFogStartDepth), 0.0, 1.0);
    vec4 fog = mix(_AtmosphereScatteringFogColorScattered, _AtmosphereScatteringFogColorDirect, fogHeight(place));
    return vec4(fog.rgb * _Veil.rgb, amount * (2 - amount) * _FogRate * fog.a);
#else
    return vec4(0);
#endif
}
