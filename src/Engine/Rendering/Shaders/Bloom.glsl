// Light that spills over bright places: what is bright enough, blurred in two directions.
uniform sampler2D _MainTex;
uniform float _Threshold = 0.85;
uniform vec2 _Way = vec2(0);        // one step of the blur
uniform sampler2D _WideTex;
#include Vignette

#pass Bright
#fragment
void main() {
    vec3 seen = texture(_MainTex, uv).rgb;
    float brightest = max(max(seen.r, seen.g), seen.b);
    color = vec4(seen * smoothstep(_Threshold - 0.05, _Threshold + 0.25, brightest), 1);
}

#pass Blur
#fragment
void main() {
    color = vec4(texture(_MainTex, uv).rgb * 0.23
        + (texture(_MainTex, uv + _Way * 1.4).rgb + texture(_MainTex, uv - _Way * 1.4).rgb) * 0.31
        + (texture(_MainTex, uv + _Way * 3.3).rgb + texture(_MainTex, uv - _Way * 3.3).rgb) * 0.075, 1);
}

#pass Join
#fragment
void main() {
    color = vec4(texture(_MainTex, uv).rgb + texture(_WideTex, uv).rgb, vignetteAt(uv));
}
