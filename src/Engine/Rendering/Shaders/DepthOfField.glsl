// A lens that is sharp at one distance only.
uniform sampler2D _MainTex;
uniform sampler2D _DepthTex;
uniform sampler2D _SharpTex;
uniform vec3 _Lens = vec3(10, 0, 0);   // focus in metres; how fast the blur grows behind and before it, in shares of the picture's height

const float most = 0.012;

// The radius of the blur at a place, from 0 to 1.
float blur(vec2 at) {
    float z = texture(_DepthTex, at).r * 2 - 1;
    float away = 2 * _Clip.x * _Clip.y / (_Clip.y + _Clip.x - z * (_Clip.y - _Clip.x));
    return clamp(max((away - _Lens.x) * _Lens.y, (_Lens.x - away) * _Lens.z) / away / most, 0, 1);
}

#pass Gather
#fragment
void main() {
    color = vec4(texture(_MainTex, uv).rgb, blur(uv));
}

#pass Spread
#fragment
void main() {
    vec4 middle = texture(_MainTex, uv);
    vec4 sum = vec4(middle.rgb, 1);
    vec2 reach = vec2(most * _Screen.y * _Screen.z, most) * middle.a;
    for (int i = 1; i <= 14; i++) {
        float turn = float(i) * 2.39996;
        vec4 seen = texture(_MainTex, uv + vec2(cos(turn), sin(turn)) * reach * sqrt(float(i) / 14));
        // Sharp neighbours must not bleed into the blur.
        sum += vec4(seen.rgb, 1) * seen.a;
    }
    color = vec4(sum.rgb / sum.a, middle.a);
}

#pass Mix
#fragment
void main() {
    vec4 sharp = texture(_SharpTex, uv);
    color = vec4(mix(sharp.rgb, texture(_MainTex, uv).rgb, smoothstep(0.05, 0.35, blur(uv))), sharp.a);
}
