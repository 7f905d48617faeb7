uniform sampler2D _MovieTex;

#include Picture

#pass MovieMulti
#fragment
void main() {
    color = texture(_MainTex, uv) * vec4(texture(_MovieTex, uv).rgb, 1);
}
