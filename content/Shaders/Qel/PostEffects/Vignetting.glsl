uniform vec3 _MechanicalParameter;  // radius, smoothness, strength
uniform vec3 _NaturalParameter;     // slant of the light in the corners, power, strength
uniform vec4 _TargetColor;
uniform float _BlendType;           // 0 stains, 1 shines

#include Picture

#pass Vignetting
#fragment
void main() {
    float away = length(uv - 0.5) * 1.41421;
    float soft = max(_MechanicalParameter.y, 0.002) * 0.5;
    float edge = smoothstep(_MechanicalParameter.x - soft, _MechanicalParameter.x + soft, away) * _MechanicalParameter.z;
    float slant = away * _NaturalParameter.x;
    float falloff = (1 - pow(1 / (1 + slant * slant), _NaturalParameter.y)) * _NaturalParameter.z;
    float cover = clamp(edge + falloff - edge * falloff, 0.0, 1.0);
    vec4 seen = texture(_MainTex, uv);
    color = vec4(mix(seen.rgb, _BlendType < 0.5 ? seen.rgb * _TargetColor.rgb : seen.rgb + _TargetColor.rgb, cover), seen.a);
}
